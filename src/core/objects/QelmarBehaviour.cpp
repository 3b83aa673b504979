#include "core/objects/QelmarBehaviour.h"

namespace core {

ENGINE_DEFINE(QelmarBehaviour, engine::Component, "Tessark.CommonSystem.Proxy.QelmarBehaviour") {
    type.Stored("_nOrder", &QelmarBehaviour::_nOrder);
}

}  // namespace core
