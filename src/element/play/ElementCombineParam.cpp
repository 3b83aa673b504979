/*
 * Resets, copies and reads what a caller wants of one element, and finds the resource that a track
 * shows. Take hands out an object, from the pool where there is one, and Initialize puts both of
 * its parts back to their defaults. GetResId gets a name from GetReplaceResName, asks the feature
 * table for its id and falls back on the track's own resource.
 */
#include "element/play/ElementCombineParam.h"

#include <algorithm>
#include <sstream>

#include "core/containers/PoolSingleton.h"
#include "core/log/FrameworkLog.h"
#include "core/service/Provided.h"
#include "element/data/ElementData.h"
#include "engine/strings/Convert.h"
#include "resource/questions/FeatureTable.h"

namespace element {

using core::PoolObjectType;

ENGINE_DEFINE(ElementCombineParam, core::PooledObject, "Tessark.ElementCombineSystem.ElementCombineParam") {}

namespace {

using Kind = ElementTrackType;

// Rows point to a member, not to a text, so one table serves all params. Kinds may share a name,
// but a second row for the same kind would never be found.
constexpr struct {
    Kind kind;
    std::string ElementRequest::*name;
} kReplacements[] = {
    {Kind::eFly, &ElementRequest::FlyResName},
    {Kind::eFlyVarySpeed, &ElementRequest::FlyResName},
    {Kind::eLinerFly3D, &ElementRequest::LinearFlyResName},
    {Kind::eSplineFly, &ElementRequest::SplineFlyResName},
    {Kind::eSplineFly3D, &ElementRequest::SplineFlyResName},
    {Kind::eSpecialFly, &ElementRequest::SpecialFlyResName},
    {Kind::eLinkObject, &ElementRequest::LinkObjectResName},
    {Kind::eLightingBolt, &ElementRequest::LightningResName},
    {Kind::eAttachPos, &ElementRequest::AttachPosResName},
    {Kind::eDissolveAttachPostion, &ElementRequest::AttachPosResName},
    {Kind::eAttachBone, &ElementRequest::AttachBoneResName},
    {Kind::eDissolveAttachBone, &ElementRequest::AttachBoneResName},
    {Kind::eThroughFly, &ElementRequest::AttachBoneResName},
    {Kind::eWeaponRot, &ElementRequest::WeaponRotResName},
};

}  // namespace

ElementCombineParam::ElementCombineParam() : PooledObject(PoolObjectType::eElementLocation) {}

std::shared_ptr<ElementCombineParam> ElementCombineParam::Take() {
    if (!core::PoolSingleton::Instance) return std::make_shared<ElementCombineParam>();
    return core::PoolSingleton::Instance->CreateObject<ElementCombineParam>(PoolObjectType::eElementLocation);
}

void ElementCombineParam::Initialize() {
    // Destroy comes here too, so the callbacks and listeners of the last user don't stay in the
    // pool.
    static const ElementRequest request;
    static const ElementOwnState state;
    static_cast<ElementRequest&>(*this) = request;
    static_cast<ElementOwnState&>(*this) = state;
}

void ElementCombineParam::CopyTo(core::TrackedObject* target, bool copyFlag) const {
    if (!target) return;
    PooledObject::CopyTo(target, copyFlag);
    // Only the request goes over: CombineId, Limited and the listeners of the target stay its own.
    // A target of another class throws std::bad_cast.
    static_cast<ElementRequest&>(dynamic_cast<ElementCombineParam&>(*target)) = *this;
}

void ElementCombineParam::SetAttachTrackTimes(const std::string& text, const ElementData& element) {
    std::vector<std::optional<int>> numbers;
    std::istringstream parts(text + ",");  // behind the last comma is a part too
    for (std::string part; std::getline(parts, part, ',');) numbers.push_back(engine::ParseNumber<int>(part));
    // An odd count, as in "1,500,4", leaves the old times as they were; a part that is no number
    // clears them.
    if (numbers.size() % 2 != 0) return;
    AttachTrackTimes.clear();
    if (!std::ranges::all_of(numbers, &std::optional<int>::has_value)) return;
    for (std::size_t i = 0; i < numbers.size(); i += 2) {
        const int place = *numbers[i], time = *numbers[i + 1];
        if (place < 0 || place >= static_cast<int>(element.Tracks.size()) || time < 0) continue;
        // Place 1 with 500 becomes 0.5 seconds. A place named twice keeps its first time, as
        // emplace doesn't overwrite.
        if (element.Tracks[static_cast<std::size_t>(place)]->Kind == Kind::eAttachPos)
            AttachTrackTimes.emplace(place, static_cast<float>(time) * 0.001f);
    }
}

const std::string& ElementCombineParam::GetReplaceResName(ElementTrackType kind) const {
    static const std::string none;
    const auto row = std::ranges::find(kReplacements, kind, [](const auto& row) { return row.kind; });
    return row == std::end(kReplacements) ? none : this->*row->name;
}

int ElementCombineParam::GetResId(const ObjectTrackData& track) const {
    const std::string& name = GetReplaceResName(track.Kind);
    if (!track.AllowResReplace || name.empty()) return track.ResId;
    const int id = core::Ask<resource::FeatureTable>().GetFeatureResId(name);
    // 0 counts as not found: the track then shows its own resource, with a warning.
    if (id != 0) return id;
    core::FrameworkLog::Warning("元素kq替换资源id获取失败！！" + name + " " + std::to_string(ElementId));
    return track.ResId;
}

}  // namespace element
