/*
 * Sorts figures into sets of handles and hides those beyond the quality limit. Check files an
 * object after each change and hides a newcomer for which there is no room. Update brings hidden
 * ones back, lowest handle first, once three seconds have passed since the last noted deletion.
 */
#include "object/registry/ShownLimit.h"

#include "core/config/GameConfig.h"
#include "core/service/QualityLevel.h"
#include "object/display/DisplayObject.h"

namespace object {

// Hidden figures take no room: with a limit of 10, 12 counted and 3 shielded, 1 is left.
int ShownLimit::Room() const {
    return core::QualityLevel::MaxShowComplexObjectNum.current - (ShownCount() - ShieldCount());
}

void ShownLimit::Check(DisplayObject& object) {
    const std::uint32_t handle = object.GetDisplayHandle();
    if (!object.IsCounted()) {
        important_.erase(handle);
        if (counted_.erase(handle) && shielded_.erase(handle)) object.SetShield(false);
        return;
    }
    if (!DisplayObjectManager::s_bUseShieldStrategy) return;
    const bool isNew = counted_.insert(handle).second;
    if (object.ImportantDisplayObject()) {
        important_.insert(handle);
        if (shielded_.erase(handle)) object.SetShield(false);
        return;
    }
    const bool wasImportant = important_.erase(handle) != 0;
    // The object itself is already counted here: the tenth of ten gives 0 and stays, the eleventh
    // gives -1 and is hidden.
    if (!(isNew || wasImportant) || Room() >= 0) return;
    shielded_.insert(handle);
    object.SetShield(true);
}

void ShownLimit::Show(DisplayObject& object) {
    shielded_.erase(object.GetDisplayHandle());
    if (object.bShield()) object.SetShield(false);
}

void ShownLimit::NoteDeletion() {
    lastDeletion_ = core::GameConfig::Time_Ms();
}

void ShownLimit::Update() {
    constexpr double kRest = 3000;
    if (shielded_.empty() || !DisplayObjectManager::s_bAutoUnshield ||
        core::GameConfig::Time_Ms() - lastDeletion_ < kRest)
        return;
    while (!shielded_.empty() && Room() > 0) {
        const std::uint32_t handle = *shielded_.begin();
        const auto object = DisplayObjectManager::Instance->GetDisplayObject(handle);
        if (object)
            Show(*object);
        else
            shielded_.erase(handle);
    }
}

void ShownLimit::Clear() {
    counted_.clear();
    important_.clear();
    shielded_.clear();
}

}  // namespace object
