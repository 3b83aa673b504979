/*
 * Defines the component type that carries template values to scripts, and registers that type with
 * the binder. The definition ties a stored name to each field, while the binding itself adds no
 * functions.
 */
#include "bindings/script/BehaviourParams.h"

#include "bindings/script/ScriptBindings.h"
#include "engine/objects/Kinds.h"
#include "engine/scene/Node.h"
#include "script/binder/Binder.h"

namespace bindings {

// A new field in the class needs its own line here, because the list isn't derived from the
// header. The texts are the stored names, so data saved under one depends on its spelling.
ENGINE_DEFINE(BehaviourParams, engine::Component, "EditorComponents.BehaviourParams") {
    type.Stored("p_int", &BehaviourParams::p_int)
        .Stored("p_float", &BehaviourParams::p_float)
        .Stored("p_string", &BehaviourParams::p_string)
        .Stored("p_bool", &BehaviourParams::p_bool)
        .Stored("p_byte", &BehaviourParams::p_byte)
        .Stored("p_vec3", &BehaviourParams::p_vec3)
        .Stored("p_color", &BehaviourParams::p_color)
        .Stored("p_go", &BehaviourParams::p_go)
        .Stored("p_uobj", &BehaviourParams::p_uobj)
        .Stored("p_ints", &BehaviourParams::p_ints)
        .Stored("p_floats", &BehaviourParams::p_floats)
        .Stored("p_bytes", &BehaviourParams::p_bytes)
        .Stored("p_vec3s", &BehaviourParams::p_vec3s)
        .Stored("p_colors", &BehaviourParams::p_colors)
        .Stored("p_gos", &BehaviourParams::p_gos)
        .Stored("p_uobjs", &BehaviourParams::p_uobjs);
}

// No entries are named here; the field names stand only in the list above.
void BindBehaviourParams(script::Binder& binder) {
    binder.cls<BehaviourParams>();
}

}  // namespace bindings
