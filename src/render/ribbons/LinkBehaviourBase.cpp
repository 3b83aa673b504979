/*
 * Hands both end points to a clone before passing it on to the base; a target that is no link
 * makes the cast throw.
 */
#include "render/ribbons/LinkBehaviourBase.h"

namespace render {

ENGINE_DEFINE(LinkBehaviourBase, core::QelmarBehaviour, "Tessark.CommonSystem.Proxy.LinkBehaviourBase") {
    type.Member("srcPos", &LinkBehaviourBase::srcPos).Member("destPos", &LinkBehaviourBase::destPos);
}

void LinkBehaviourBase::CloneTo(QelmarBehaviour* target) const {
    auto& link = dynamic_cast<LinkBehaviourBase&>(*target);
    link.srcPos = srcPos;
    link.destPos = destPos;
    QelmarBehaviour::CloneTo(target);
}

}  // namespace render
