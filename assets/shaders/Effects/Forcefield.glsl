// A shield: it shimmers at its outline, and around the last hit. "_Pos_a" is that point in the mesh's space, with its
// strength in w.
#property _Color colour 0.5,0.85,1,1
#property _Pos_a vector 0,0,0,0
#tag RenderType=Transparent
#state blend=add
#pass
#vertex
out float glow;
void main() {
    vec3 world = WorldPosition();
    float rim = 1.0 - abs(dot(normalize(WorldNormal()), normalize(CameraPosition.xyz - world)));
    float facesHit = max(0.0, dot(normalize(inPosition), normalize(_Pos_a.xyz + 0.0001)));
    glow = (rim * rim + pow(facesHit, 8.0)) * _Pos_a.w;
    gl_Position = ToClip(world);
}
#fragment
in float glow;
void main() { outColour = vec4(_Color.rgb, _Color.a * glow); }
