/*
 * Parse reads into a local AnimEventFile and installs it only after the whole transfer, so a throw
 * midway leaves the tables alone; releasing empties them only after a successful read.
 */
#include "object/motion/AnimationEventRes.h"

#include "core/stream/QelmarStream.h"
#include "object/motion/AnimationEvents.h"

namespace object {

ENGINE_DEFINE(AnimationEventRes, resource::ResourceItem, "Tessark.ObjectSystem.AnimationEvent.AnimationEventRes") {}

bool AnimationEventRes::Parse() {
    if (!m_dataStream || m_dataStream->Length() == 0) return false;
    AnimEventFile file;
    file.Transfer(*m_dataStream);
    std::move(file).Install();
    return isRead_ = true;
}

void AnimationEventRes::ReleaseAssets() {
    if (std::exchange(isRead_, false)) AnimEventFile::Uninstall();
}

}  // namespace object
