/*
 * Lists the fields of a pick result by name, so that the type's description offers them to
 * scripts.
 */
#include "script/calls/PickResultVo.h"

namespace script {

ENGINE_DEFINE(PickResultVo, engine::Record, "luaBridge.UIBridge.PickResultVo") {
    type.Member("type", &PickResultVo::type).Member("id", &PickResultVo::id).Member("pos", &PickResultVo::pos);
    type.Member("sortValue", &PickResultVo::sortValue).Member("index", &PickResultVo::index);
}

}  // namespace script
