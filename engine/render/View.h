// What shaders know about the camera that draws: the block of Common/View, in that order.
#pragma once

#include "base/Vec.h"

#include <array>

namespace engine {

class Material;

struct View {
    Mat4 view, projection, viewProjection, viewInverse;
    Vec4 cameraPosition;
    Vec4 time;        // game seconds; the same ÷ 20; real seconds; length of the frame
    Vec4 pictureSize; // width, height, 1 ÷ width, 1 ÷ height
    Vec4 fogColour;
    Vec4 fogRange;       // start, 1 ÷ (end − start), density, mode
    Vec4 lightDirection; // towards the light; w: number of point lights
    Vec4 lightColour;
    Vec4 ambient;
    Vec4 skyTop, skyHorizon, skyDeep; // of the sky's material, so that distant things fade into it
    std::array<Vec4, 4> pointPlace;   // w: 1 ÷ range
    std::array<Vec4, 4> pointColour;

    void SetCamera(const Mat4& newView, const Mat4& newProjection) {
        view = newView;
        projection = newProjection;
        viewProjection = projection * view;
        viewInverse = view.Inverse();
        cameraPosition = Vec4(viewInverse[3].XYZ(), 1);
    }
    void SetPicture(float width, float height) { pictureSize = {width, height, 1 / width, 1 / height}; }
    void SetAtmosphere(const Material* sky = nullptr); // lights nearest to the camera, fog, time
};

} // namespace engine
