#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/maths/Vector.h"
#include "engine/scene/Component.h"

namespace bindings {

/// Values that a template gives to the scripts of its nodes. Only scripts read and write them.
class BehaviourParams : public engine::Component {
    ENGINE_TYPE(BehaviourParams);

public:
    /// Scripts hold the list itself.
    template <class T>
    using List = std::shared_ptr<std::vector<T>>;

    int p_int = 0;
    float p_float = 0;
    std::optional<std::string> p_string;
    bool p_bool = false;
    std::uint8_t p_byte = 0;
    engine::Vector3 p_vec3;
    engine::Color p_color;
    engine::Handle<engine::Node> p_go;
    engine::Handle<engine::Object> p_uobj;
    List<std::int32_t> p_ints;
    List<float> p_floats;
    List<std::uint8_t> p_bytes;
    List<engine::Vector3> p_vec3s;
    List<engine::Color> p_colors;
    List<engine::Handle<engine::Node>> p_gos;
    List<engine::Handle<engine::Object>> p_uobjs;
};

}  // namespace bindings
