// The tag byte in front of every value of the event server's format, and the C++ kinds that the tags stand for.
#pragma once

#include "base/Vec.h"
#include "engine/render/Mesh2D.h"
#include "game/legacy/net/NodeValue.h"

namespace NodeNet::BinarySerialization {

enum class ObjectType : uint8_t {
    // clang-format off
    Unknown, Null, Bool, Int8, UInt8, Int16, UInt16, Int32, UInt32, Float, Double, String,
    Vector2, Vector3, Vector4, Rect, Color, Color32, Quaternion,
    NodeServerEvent, NodeCodeServerEvent, NodeServerEventResponse, NodeCodeServerEventResponse, Int64, UInt64,

    BoolList = 102, Int8List, UInt8List, Int16List, UInt16List, Int32List, UInt32List, FloatList, DoubleList, StringList,
    Vector2List, Vector3List, Vector4List, RectList, ColorList, Color32List, QuaternionList,
    NodeServerEventList, NodeCodeServerEventList, NodeServerEventResponseList, NodeCodeServerEventResponseList,
    Int64List, UInt64List,

    BytePropertiesCollection = 200, PropertiesCollection, ObjectList
    // clang-format on
};

// Calls `visit.operator()<T>(tag)` for every kind that has a tag.
template <class Visit> void ForEachKind(Visit visit) {
    auto withLists = [&]<class... Kinds>() { // in the order of their tags
        int tag = static_cast<int>(ObjectType::Bool);
        ((visit.template operator()<Kinds>(ObjectType(tag)),
          visit.template operator()<std::vector<Kinds>>(ObjectType(tag + 100)), tag++),
         ...);
    };
    withLists
        .template operator()<bool, int8_t, uint8_t, int16_t, uint16_t, int32_t, uint32_t, float, double, String, Vec2,
                             Vec3, Vec4, Rect, Colour, engine::Colour32, Quat, NodeServerEvent, NodeCodeServerEvent,
                             NodeServerEventResponse, NodeCodeServerEventResponse, int64_t, uint64_t>();
    visit.template operator()<ByteProperties>(ObjectType::BytePropertiesCollection);
    visit.template operator()<Properties>(ObjectType::PropertiesCollection);
    visit.template operator()<std::vector<NodeValue>>(ObjectType::ObjectList);
}

} // namespace NodeNet::BinarySerialization
