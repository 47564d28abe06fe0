// Puts objects written as text into the running scene.
#pragma once

#include "engine/templates/Templates.h"

inline Ref<engine::Object> Staged(std::string_view xml) {
    static int count = 0;
    return engine::Templates::FromText(xml, Format("staged{}", count++))->Copy();
}

inline bool IsNear(Vec3 a, Vec3 b) { return Distance(a, b) < 0.01f; }
