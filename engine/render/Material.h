// A shader with values for its properties. Files in assets/art/materials/ hold those that templates name:
//
//     <material shader="Environment/Water/WaterNormal" _WaveScale="2" _MainTex="waves"/>
//
// A material is shared by all that use it; a renderer's `Material()` makes that one's own copy.
#pragma once

#include "engine/render/ShaderValues.h"

namespace engine {

class Shader;

class Material : public ShaderValues {
public:
    // By its name in assets/art/materials/, read once. A missing one gives none and a log line.
    static Ref<Material> Named(std::string_view name);

    explicit Material(Ref<engine::Shader> shader);
    Ref<Material> Copy() const;

    const String& Name() const { return _name; }
    const Ref<engine::Shader>& Shader() const { return _shader; }
    void SetShader(Ref<engine::Shader> shader); // keeps the values

    // Also true for what only the shader declares; reading that gives the shader's own value.
    bool Has(ShaderName property) const;
    template <class T> T Get(ShaderName property) const {
        return Find(property) || !Defaults() ? ShaderValues::Get<T>(property) : Defaults()->Get<T>(property);
    }

    Vec2 TextureOffset(ShaderName texture = "_MainTex") const;
    Vec2 TextureScale(ShaderName texture = "_MainTex") const;
    void SetTextureOffset(Vec2 offset, ShaderName texture = "_MainTex");
    void SetTextureScale(Vec2 scale, ShaderName texture = "_MainTex");

    int PassCount() const;
    bool SetPass(int pass); // for `Draw::MeshNow`; false when there is none

    int drawOrder = -1; // like a shader's queue: 2000 solid, 3000 see-through; -1 leaves it to the shader

private:
    const ShaderValues* Defaults() const;

    String _name = "";
    Ref<engine::Shader> _shader;
};

} // namespace engine
