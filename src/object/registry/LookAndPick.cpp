// What lies under a finger, where the camera looks, and what developers want to know.
#include "core/config/GameConfig.h"
#include "core/config/ScreenConfig.h"
#include "core/questions/SceneProxy.h"
#include "core/service/QualityLevel.h"
#include "engine/log/Log.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/strings/Convert.h"
#include "object/display/AttachFeature.h"
#include "object/info/ObjectConfig.h"
#include "object/registry/DisplayObjectService.h"
#include "render/camera/RenderSystemManager.h"
#include "render/option/GameObjectOption.h"

namespace object {

using core::GameConfig;
using core::WorldType;
using engine::Vector3;

// ---- Picking ----

void DisplayObjectService::Pick(WorldType world, Vector3 screen) {
    const engine::Ray ray = SceneObjectUtil::ScreenPointToRay(screen, world);
    pick_.Reset(world, ray);
    // Slots of the list may be null. The cheap tests stand first, so that the ray is tried only on
    // nodes of the right world, and the result is fetched from a node right after its own test.
    for (const std::shared_ptr<DisplayObject>& object : objects_)
        if (object && object->worldType() == world && object->GetRootNode() && object->GetRootNode()->Ray(ray))
            pick_.Add(object->GetRootNode()->GetPickResult());
    // This comes before m_best is read, so that whatever the listeners change in pick_ counts for
    // the two lines below.
    s_extendPickResult.Tell("what others have picked", pick_);
    // Without a hit the handle becomes 0 and the object an empty value, so no earlier pick
    // lingers.
    pickedHandle_ = pick_.m_best ? pick_.m_best->m_uPickId : 0;
    pickedObject_ = pick_.m_best ? pick_.m_best->PickResultObj : engine::Value();
}

// Answers a question without changing the remembered object: Pick overwrites pickedObject_, then
// the exchange returns the new one and puts the former back. pick_ and pickedHandle_ hold the new
// result afterwards.
engine::Value DisplayObjectService::PickAt(WorldType world, Vector3 screen) {
    const engine::Value before = pickedObject_;
    Pick(world, screen);
    return std::exchange(pickedObject_, before);
}

// The place is kept because UpdateLook picks there again while s_bDisplayRefresh is set. Here the
// picked object stays remembered, unlike in PickAt.
engine::Value DisplayObjectService::PickAtMousePos(WorldType world, Vector3 screen) {
    mouse_ = screen;
    Pick(world, screen);
    return pickedObject_;
}

// ---- The player's own figure ----

void DisplayObjectService::SetVIPObject(std::uint32_t handle) {
    // A handle of 0 is logged but not refused: the former figure still loses its flag.
    if (handle == 0) engine::Log::Error("MPV 对象不能为空对象");
    // The old flag goes before the new one is set. In the other order, naming the same figure
    // twice would leave it without the flag.
    if (const auto before = GetDisplayObject(vip_)) before->SetVIP(false);
    vip_ = handle;
    const std::shared_ptr<DisplayObject> object = GetDisplayObject(handle);
    // This is the id of an element, not a display handle, since UpdateLook searches among the
    // framework objects.
    lookTarget_ = object ? object->GetElementId() : 0;
    if (object) object->SetVIP(true);
}

void DisplayObjectService::UpdateLook() {
    // The cast gives null if the element is gone or is of another type. Nothing is followed then.
    const auto target = std::dynamic_pointer_cast<MoveObjectWrapper>(GetFrameworkObject(lookTarget_));
    const bool isFlat = GameConfig::Is2DGame();
    auto& scene = core::Ask<core::SceneProxy>();
    if (target && followsTarget_) {
        const std::shared_ptr<DisplayObject> vip = GetDisplayObject(vip_);
        // The figure's own map place counts only while its root node is the target. Otherwise the
        // position in the target's info is used.
        lookPoint_ = vip && vip->GetRootNode() == target ? vip->GetMapPlace() : target->GetInfo()->m_pos;
        if (!isFlat) {
            // The height is taken anew from the ground at the followed point. A target that has a
            // parent isn't moved from here.
            lookPoint_.y = scene.GetHeight(WorldType::eTrueWorld, lookPoint_.x, lookPoint_.z);
            if (!target->HasParent()) target->SetPos(lookPoint_);
        }
    }
    // Flat games go on without a target, from the last lookPoint_. In other games the camera is
    // then left alone.
    if ((target && followsTarget_) || isFlat) {
        // The second axis of the map is y in flat games and z in others. A lookPoint_ of (3, 4, 2)
        // has depth 4 in the first case and 2 in the second.
        const float depth = isFlat ? lookPoint_.y : lookPoint_.z;
        Vector3 seen = lookPoint_;
        scene.MoveFocus(lookPoint_.x, depth);
        scene.ClampFocus(lookPoint_.x, depth, seen);
        // Outside flat games the height is that of lookPoint_, whatever the clamping left in seen.
        if (!isFlat) seen.y = lookPoint_.y;
        core::ScreenConfig::ApplyViewScale(seen);
        if (render::RenderSystemManager* camera = render::RenderSystemManager::Instance) {
            // The target has to be set first, so that the camera is placed by this update's point
            // and not by the previous one.
            camera->SetLookAtTarget(seen);
            camera->UpdateCameraPlacement();
        }
    }
    // Objects and camera may have moved under a resting pointer, so the last place is tested
    // again, after the camera has been updated.
    if (ObjectConfig::s_bDisplayRefresh) Pick(WorldType::eTrueWorld, mouse_);
}

// ---- For developers ----

namespace {

std::string Text(bool value) {
    return value ? "True" : "False";
}

}  // namespace

// The row, the node and the attach feature may each be null. A missing row gives empty texts, a
// missing node reads as invisible and destroyed, and a missing attachment as handle 0.
std::string DisplayObjectService::DescribeDisplayObject(const DisplayObject& object) const {
    const std::shared_ptr<MoveObjectWrapper>& node = object.GetRootNode();
    const ModelResInfo* row = object.DisplayConfig().get();
    const AttachFeature* attached = object.GetAttachFeature();
    Vector3 place;
    object.GetPosValue(place);
    std::string text = std::to_string(object.GetDisplayHandle());
    auto add = [&](const std::string& part) { text += " , " + part; };
    add(row ? row->name : "");
    add(std::to_string(object.GetDisplayId()));
    add(row ? row->desc : "");
    add(Text(object.ImportantDisplayObject()));
    add(Text(node && node->IsVisible()));
    add(Text(node && node->IsShowFlag()));
    add(Text(object.bShield()));
    add(std::string(core::WorldTypeConvert::GetWorldName(object.worldType())));
    add(std::to_string(attached ? attached->AttchToHandle() : 0));
    add("(" + engine::ToText(place.x, 1) + ", " + engine::ToText(place.y, 1) + ", " + engine::ToText(place.z, 1) + ")");
    add(Text(object.bWillDestroy()));
    add(Text(object.IsDelayDestroy()));
    add(Text(node && node->GetNode()));
    add(Text(!node || node->IsDestroyed()));
    return text;
}

DisplayObjectService::PartCounts DisplayObjectService::CountParts() const {
    PartCounts counts;
    for (const Elements* elements : {&flagged_, &unflagged_})
        for (const auto& [id, element] : *elements) {
            const auto* wrapper = dynamic_cast<const ObjectWrapper*>(element.get());
            const render::GameObjectOption* option = wrapper ? wrapper->GetOption() : nullptr;
            if (!option) continue;
            bool isAnimated = false;
            // Remembered so that an object counts once as a particle object, however many emitters
            // it has: three emitters raise EmiterNums by 3 and ParticleObjectNums by 1.
            const int emittersBefore = counts.EmiterNums;
            SceneObjectUtil::ForEachRecord(*option, [&](const render::GameObjectOptionNode& node) {
                isAnimated |= node.animation || node.animator;
                if (!node.particleSystem) return;
                ++counts.EmiterNums;
                counts.ParticleNums += static_cast<int>(node.particleSystem->Particles().size());
            });
            counts.AnimObjectNums += isAnimated;
            counts.BoneObjectNums += !option->Bones().empty();
            counts.BoneNums += static_cast<int>(option->Bones().size());
            counts.ParticleObjectNums += counts.EmiterNums != emittersBefore;
        }
    return counts;
}

std::string DisplayObjectService::CollectDebugInfo() const {
    std::string text;
    if (const auto vip = GetDisplayObject(vip_)) {
        Vector3 place;
        vip->GetPosValue(place);
        text += "主角 " + (vip->DisplayConfig() ? vip->DisplayConfig()->name : "") + " (" + engine::ToText(place.x, 2) +
                " " + engine::ToText(core::GameConfig::NorthOf(place), 2) + ")\n";
    }
    text += "形象数：" + std::to_string(displayCount_);
    if (emptyCount_ > 0) text += " , 空形象：" + std::to_string(emptyCount_);
    text += "\n复杂对象：" + std::to_string(limit_.ShownCount()) + " / " +
            std::to_string(core::QualityLevel::MaxShowComplexObjectNum.current) + " , 屏蔽：" +
            std::to_string(ShieldCount()) + "\n\n";
    text +=
        "handle,res,形象id，描述，bImportant，bVisible，bShow，bShild，bEmpty，worldType，挂接到哪个形象，pos, "
        "willdestroy, delaydestroy, hasObj, IsDestroyed\n";

    struct Group {
        const char* title;
        std::vector<const DisplayObject*> objects;
    };
    Group groups[] = {{"-----TrueWorld 重要形象 : ", {}},
                      {"-----非重要可见形象 : ", {}},
                      {"-----被屏蔽的形象 : ", {}},
                      {"-----其它不可见形象 : ", {}},
                      {"-----非TrueWorld的形象 : ", {}}};
    for (const std::shared_ptr<DisplayObject>& object : objects_) {
        if (!object) continue;
        // The first match wins, and the number is an index into groups. An important object of the
        // true world is thus listed as important even while it is shielded, and the last case
        // holds those that are neither shielded nor showing.
        const int group = object->worldType() != WorldType::eTrueWorld ? 4
                          : object->ImportantDisplayObject()           ? 0
                          : !object->bShield() && object->IsShowing()  ? 1
                          : object->bShield()                          ? 2
                                                                       : 3;
        groups[group].objects.push_back(object.get());
    }
    for (const Group& group : groups) {
        text += group.title + std::to_string(group.objects.size()) + "\n";
        for (const DisplayObject* object : group.objects) text += DescribeDisplayObject(*object) + "\n";
        text += "\n";
    }
    return text;
}

}  // namespace object
