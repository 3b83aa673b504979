/*
 * Holds a thing's display flag and its object, and passes changes of the flag on to the object
 * while there is one.
 */
#include "scene/things/SceneEntity3D.h"

namespace scene {

// The flag is declared ahead of info_, so it is read before info is moved away.
SceneEntity3D::SceneEntity3D(int number, DisplayInfoPtr info, const EntityExtendRecord& record)
    : number_(number), isShown_(info->m_bVisible), info_(std::move(info)), record_(&record) {}

void SceneEntity3D::SetDisplayFlag(bool shown) {
    isShown_ = shown;
    if (element_) element_->SetVisible(shown);
}

void SceneEntity3D::SetElement(std::shared_ptr<object::ObjectWrapper> element) {
    element_ = std::move(element);
    if (element_ && info_->m_bDelayShow) element_->StartDelayedShow(info_->m_nShowDelayMin, info_->m_nShowDelayMax);
}

}  // namespace scene
