/*
 * Holds the two ends of a link, offers them as members of its type and hands them on to clones.
 */
#include "render/scenery/LinkBehaviourBase.h"

#include "engine/scene/Transform.h"

namespace render {

ENGINE_DEFINE(LinkBehaviourBase, core::QelmarBehaviour, "Tessark.CommonSystem.Proxy.LinkBehaviourBase") {
    type.Member("srcPos", &LinkBehaviourBase::srcPos).Member("destPos", &LinkBehaviourBase::destPos);
}
ENGINE_DEFINE(IgnoreRotation, core::QelmarBehaviour, "Tessark.CommonSystem.Proxy.IgnoreRotation") {}

// The target has to be a LinkBehaviourBase already; the cast to a reference throws otherwise.
void LinkBehaviourBase::CloneTo(QelmarBehaviour* target) const {
    auto& link = dynamic_cast<LinkBehaviourBase&>(*target);
    link.srcPos = srcPos;
    link.destPos = destPos;
    QelmarBehaviour::CloneTo(target);
}

void IgnoreRotation::LateUpdate() {
    GetTransform().SetRotation({});
}

}  // namespace render
