/*
 * Brings an element from the request for its resource to a copy in the scene, and keeps that copy
 * in step with the element's info. FrameUpdate drives it: Load asks and copies under two budgets
 * that the elements share, Bind takes the copy, Begin applies the info and tells the one who
 * wanted it. Release puts the copy back as it was, Reuse gives it a new id and info, and the next
 * FrameUpdate goes straight to Begin. Setters for place, colour and visibility write the info
 * first and touch the copy once state_ is eLoaded, so ApplyInfo can catch up on earlier calls.
 */
#include "object/node/ObjectWrapper.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <numeric>
#include <utility>

#include "core/config/GameConfig.h"
#include "core/config/ScreenConfig.h"
#include "core/service/QualityLevel.h"
#include "data/table/ShaderIndexTable.h"
#include "engine/log/Log.h"
#include "engine/maths/Random.h"
#include "engine/objects/Guard.h"
#include "engine/render/Renderer.h"
#include "engine/scene/Node.h"
#include "object/info/ObjectConfig.h"
#include "render/graph/GraphManager.h"
#include "render/option/GameObjectOption.h"
#include "render/picking/PickShape.h"
#include "render/scenery/IgnoreRotation.h"
#include "resource/items/ResourceManager.h"

namespace object {

using core::GameConfig;
using core::ScreenConfig;
using data::ShaderIndexTable;
using engine::Node;
using engine::Vector3;
using render::DisplayInfo;
using render::GameObjectOption;
using resource::ResType;

ENGINE_DEFINE(ObjectWrapper, DisplayElement, "Tessark.ObjectSystem.CoreObject.ObjectWrapper") {}

namespace {

/// A frame copies no more once it has spent so many seconds on it.
constexpr float kCopyTime = 0.012f;

/// What may be done in a frame. Parts that it had no room for come first in the next one, then important figures.
struct Budget {
    // Order matters: the number of a rank is also how many entries of `kept` go before it. kOther
    // doubles as the size of both arrays, so it has no entry and nothing is kept for it.
    enum Rank { kPart, kImportant, kOther };
    int left;
    std::array<int, kOther> kept{}, refused{};

    // The refusals of the last frame become the places kept in this one, and the count of refusals
    // starts again from nothing.
    void Renew(int size) {
        left = size;
        kept = std::exchange(refused, {});
    }
    bool Take(Rank rank, bool hasTime = true) {
        // A rank may use what is left beyond the places kept for the ranks before it. With left =
        // 5 and kept = {2, 0}, others pass at 5, 4 and 3 and are refused at 2, while a part passes
        // down to 1.
        if (!hasTime || left <= std::accumulate(kept.begin(), kept.begin() + rank, 0)) {
            constexpr int kAll = 1000;  // others would use up the time of the next frame too
            if (rank != kOther) refused[rank] += hasTime ? 1 : kAll;
            return false;
        }
        --left;
        // One that is served gives up its kept place along with the unit. With 5 left and 2 kept,
        // a part leaves 4 and 1, so others still have 3. Without this they would be shut out
        // longer than needed.
        if (rank != kOther && kept[rank] > 0) --kept[rank];
        return true;
    }
};
constexpr int kSpare = 1;  ///< of the requests
Budget s_requests{core::QualityLevel::DisplayWorkBudget - kSpare};
Budget s_copies{core::QualityLevel::InstantiationBudget};

/// The angle about the vertical axis; in flat games from the upper edge on, against the clock.
float AngleOf(Vector3 direction) {
    // In flat games up (0, 1) gives 0 and left (-1, 0) gives 90. Otherwise z gives 0 and x gives
    // 90. A zero vector gives 0. Results lie between -180 and 180.
    const bool isFlat = GameConfig::Is2DGame();
    return (isFlat ? std::atan2(-direction.x, direction.y) : std::atan2(direction.x, direction.z)) * engine::kRadToDeg;
}

// An absolute tolerance, fit for values near 1 such as alpha and speed, for which it is used here.
bool IsAlmost(float a, float b) {
    return std::abs(a - b) < 1e-5f;
}

}  // namespace

ObjectWrapper::ObjectWrapper(std::uint32_t id, std::shared_ptr<DisplayInfo> info, core::ObjectType kind,
                             DisplayCreateCallback onCreated)
    : DisplayElement(id, std::move(info), kind, std::move(onCreated)) {}

// Virtual calls made from here no longer reach derived classes. A kind with its own ReturnCopy has
// to be destroyed before this point, or the base version gives back its copy.
ObjectWrapper::~ObjectWrapper() {
    ObjectWrapper::Destroy();
}

void ObjectWrapper::ResetFrameBudgets() {
    s_requests.Renew(core::QualityLevel::DisplayWorkBudget - kSpare);
    s_copies.Renew(core::QualityLevel::InstantiationBudget);
}

// ---- Its life ----

bool ObjectWrapper::FrameUpdate(float, float) {
    // Load can run through to Begin within this call, and the callback told there may release or
    // destroy the element. That is why the result is worked out last, from the state as it then
    // is.
    if (state_ == State::eLoading) Load();
    if (state_ == State::eReused) Begin();
    if (delay_) UpdateDelayedShow();
    return !IsReleased() && !IsDestroyed();
}

GameObjectOption* ObjectWrapper::GetOption() const {
    return option_.Get();
}

float ObjectWrapper::GetLoadProgress() const {
    // Loading fills the first 0.7, so a resource that is half there counts as 0.35. The copy adds
    // the rest at once. A failed element reports 1 too, so 1 doesn't mean that there is something
    // to see.
    constexpr float kLoaded = 0.7f;
    if (state_ == State::eCopying) return kLoaded;
    return state_ == State::eLoading ? resource_.Progress() * kLoaded : 1;
}

bool ObjectWrapper::CanShow(ResType kind) const {
    return kind == ResType::eEffect || kind == ResType::eModel || kind == ResType::eSound || kind == ResType::eSprite ||
           kind == ResType::eSkeletonModel2D || kind == ResType::eVideo;
}

void ObjectWrapper::Load() {
    // Runs again each frame while the state is eLoading, and picks up at the step where it had to
    // wait: first the request, then the arrival, then the copy.
    const DisplayInfo& info = *m_ObjectInfo;
    const Budget::Rank rank = isPart_ ? Budget::kPart : isImportant_ ? Budget::kImportant : Budget::kOther;
    if (!isAskedFor_) {
        // An important element asks even when it is refused, but Take still runs for it, so it
        // uses up a unit or is counted as refused. The copy below has no such exception.
        if (waitsForBudget_ && !s_requests.Take(rank) && !isImportant_) return;
        isAskedFor_ = true;
        if (resource::ResourceManager::Instance &&
            !CanShow(resource::ResourceManager::Instance->GetResType(info.m_uResID)))
            engine::Log::Error("形象不可kq使用非，特效，模型，3D声音的资kq源作为形象" + std::to_string(info.m_uResID));
        resource_.Load({.id = info.m_uResID, .priority = info.m_nLoadQueue});
    }
    if (resource_.GetState() == resource::ResourceRef::State::eOnItsWay) return;
    if (!resource_.IsThere()) return Fail();
    // Time is checked as well as number, since one large copy can use up a frame. Elements that
    // don't wait for the budget skip Take and leave it untouched for the others.
    if (waitsForBudget_ && !s_copies.Take(rank, GameConfig::s_fLoadTime <= kCopyTime)) return;
    // Has to come before MakeCopy: Bind accepts a copy in this state alone. It also stops
    // FrameUpdate from loading again while a copy takes several frames.
    state_ = State::eCopying;
    // The state is checked again because a failure may come after Bind has already moved it on,
    // for example in a callback. An element that is already loaded, failed or destroyed keeps its
    // state.
    if (!engine::Guard("the copy of a resource", [this] { MakeCopy(*resource_.Get()); }) && state_ == State::eCopying)
        Fail();
}

void ObjectWrapper::Fail() {
    // FrameUpdate does nothing for this state, so there is no second try, and the one who wanted
    // the element isn't told from here.
    state_ = State::eFailed;
    engine::Log::Error("can't find res " + m_ObjectInfo->m_strResName.value_or("") +
                       " ,m_ObjectInfo.m_uResID=" + std::to_string(m_ObjectInfo->m_uResID));
}

Node* ObjectWrapper::CopyOf(resource::ResourceItem& resource, core::CameraLayer layer) {
    engine::Object* copy = resource.CreateInstance(layer).AsObject().Peek();
    // An instance that is no node gives null, which Bind turns into a failure.
    return copy && copy->GetType().Is(engine::TypeOf<Node>()) ? static_cast<Node*>(copy) : nullptr;
}

void ObjectWrapper::MakeCopy(resource::ResourceItem& resource) {
    Bind(CopyOf(resource, m_ObjectInfo->m_eCameraLayer));
}

void ObjectWrapper::Bind(Node* copy) {
    // A copy that comes late, after the element was destroyed, ends here and changes nothing.
    if (state_ != State::eCopying) return engine::Log::Error("can not be here!");
    if (!copy) return Fail();
    node_ = copy;
    if (!isSimple_) {
        option_ = &SceneObjectUtil::EnsureOption(*copy);
        // Taken before OnBound and Begin change anything, since this is the state that Release
        // goes back to. Simple elements have no such record.
        asNew_ = std::make_unique<CopyState>(*copy);
    }
    OnBound();
    Begin();
}

void ObjectWrapper::Begin() {
    // Has to be set before ApplyInfo, because the setters that it uses leave the node alone until
    // IsInited is true.
    state_ = State::eLoaded;
    ApplyInfo();
    // The callback may release the element and even begin another life with it. OnLoadDone runs
    // only if it is still loaded under the same id, so one life never finishes the loading of
    // another.
    const std::uint32_t id = m_uId;
    TellCreated();
    if (IsInited() && m_uId == id) OnLoadDone();
}

bool ObjectWrapper::Release() {
    // Only a loaded element whose node still exists can be kept. One that is loading, failed or
    // lost its node gives false and stays unchanged.
    if (!IsInited() || !node_) return false;
    node_->SetActive(false);
    node_->GetTransform().SetParent(nullptr, false);
    // On failure the state stays eLoaded, but the node is already inactive and off its parent. The
    // values below are not reset in that case.
    if (asNew_ && !asNew_->Restore(m_uId)) return false;
    state_ = State::eReleased;
    // These belong to one life and aren't in the info, so the next user would inherit them if they
    // weren't reset. Node, option and resource stay for Reuse.
    extraScale_ = engine::kOne;
    updateScale_ = 1;
    isImportant_ = isMasked_ = isPart_ = false;
    // A new object instead of a cleared one: whoever still holds the old result doesn't see that
    // of the next life.
    pickResult_ = std::make_shared<PickResultItem>();
    shadersBeforeOutline_.clear();
    delay_.reset();
    return true;
}

void ObjectWrapper::Reuse(std::uint32_t id, std::shared_ptr<DisplayInfo> info, DisplayCreateCallback onCreated) {
    Renew(id, std::move(info), std::move(onCreated));
    // Until FrameUpdate calls Begin, IsInited is false and setters only change the new info.
    // OnBound isn't called again, as the copy is the same.
    state_ = State::eReused;
}

void ObjectWrapper::EndCopy() {
    // WasSet tells a copy that has gone from one that never was. A node that somebody else ended
    // is still reported to the resource, whereas an element that never got a copy has nothing to
    // return.
    if (!node_.WasSet() || !resource_.Get()) return;
    if (node_) {
        node_->SetActive(false);
        // Has to happen while the node is still ours, before the resource takes it back.
        CopyState::FreeGuests(*node_, m_uId);
    }
    ReturnCopy(*resource_.Get(), node_);
    node_ = {};
    option_ = {};
}

void ObjectWrapper::ReturnCopy(resource::ResourceItem& resource, const engine::Handle<Node>& copy) {
    resource.ReleaseInstance(copy);
}

void ObjectWrapper::Destroy() {
    // Makes a second call harmless, which is normal here: the destructor calls this again after an
    // explicit Destroy.
    if (IsDestroyed()) return;
    // Comes before resource_.Reset, since giving back the copy needs the resource.
    EndCopy();
    state_ = State::eDestroyed;
    parts_.reset();
    asNew_.reset();
    delay_.reset();
    resource_.Reset();
    DisplayElement::Destroy();
}

void ObjectWrapper::SetImportObjectWrapper(bool important) {
    // Kept in the element, so that it counts for the budgets before there is an option. Release
    // clears it, so it has to be set again for each life.
    isImportant_ = important;
    if (option_) option_->_bImportRenderObject = important;
}

// ---- All that the info says ----

void ObjectWrapper::ApplyPlace() {
    SetCameraLayer(m_ObjectInfo->m_eCameraLayer);
    ApplyPosition();
    ApplyScale();
    SetEuler(m_ObjectInfo->m_euler);
}

void ObjectWrapper::ApplyInfo() {
    ApplyPlace();
    // Simple elements have no option, so everything below would go through a null handle.
    if (isSimple_) return ApplyActive();
    const DisplayInfo& info = *m_ObjectInfo;
    GameObjectOption& option = *option_;
    option._bImportRenderObject = isImportant_;
    option._iEngineObjectHandle = m_uId;
    option._eWorldType = m_eWorldType;
    // 0 for the sorting order or the shader means that the copy keeps its own. White is treated
    // the same way, which spares untouched copies the work on their colours.
    if (info.m_nRenderParam != 0) option.SetSortingOrder(info.m_nRenderParam);
    if (info.m_nShaderId != 0) ApplyShader();
    if (!(info.m_color == engine::kWhite && info.m_colorIntensity == engine::kWhite)) ApplyColor();
    // Comes after the shader, because fading depends on the shaders that are in place by then.
    ApplyAlpha();
    if (info.m_bUseCollider) ApplyPickShape();
    option.ApplyColliderShape(info.m_collider.get());
    ApplySpeed();
    option.SetROVMask(info.m_uROVMask);
    option.MarkVisible(IsSeen());
    option.ApplyVisibility();
    // Last, so that the node is switched on when its place, look and visibility are already right.
    ApplyActive();
}

void ObjectWrapper::ApplyShader() {
    if (!render::GraphManager::Instance) return;
    if (const auto shader = render::GraphManager::Instance->GetShader(m_ObjectInfo->m_nShaderId))
        option_->ReplaceShader(shader);
}

void ObjectWrapper::ApplySpeed() {
    option_->SetUpdateScale(updateScale_);
}

void ObjectWrapper::SetUpdateScale(float speed) {
    // The new speed is stored even when it is too close to the old one to be applied.
    if (IsAlmost(std::exchange(updateScale_, speed), speed)) return;
    if (IsInited() && option_) ApplySpeed();
}

// ---- Whether it is seen ----

void ObjectWrapper::ApplyActive() {
    // Simple elements have no option that could hide them, so their node is switched off instead.
    // For the others active works on the node and IsSeen on the option, each on its own.
    if (node_) node_->SetActive(m_ObjectInfo->m_bActive && (!isSimple_ || IsSeen()));
}
void ObjectWrapper::ApplyVisible() {
    if (!IsInited()) return;
    if (isSimple_) ApplyActive();
    if (option_) option_->SetVisible(IsSeen());
}
bool ObjectWrapper::IsSeen() const {
    const DisplayInfo& info = *m_ObjectInfo;
    return info.m_bShow && info.m_bVisible && !info.m_bShield && !isMasked_;
}

void ObjectWrapper::SetActive(bool active) {
    if (std::exchange(m_ObjectInfo->m_bActive, active) != active && IsInited()) ApplyActive();
}
void ObjectWrapper::SetVisible(bool visible) {
    m_ObjectInfo->m_bVisible = visible;
    ApplyVisible();
}
void ObjectWrapper::SetShow(bool show) {
    m_ObjectInfo->m_bShow = show;
    ApplyVisible();
}
void ObjectWrapper::SetShield(bool shield) {
    m_ObjectInfo->m_bShield = shield;
    ApplyVisible();
}

void ObjectWrapper::SetMasked(bool masked) {
    // The mask is no part of the info, so it has to be compared and applied apart from the other
    // flags.
    if (std::exchange(isMasked_, masked) != masked) ApplyVisible();
}

bool ObjectWrapper::IsShowing() const {
    const engine::Renderer* renderer = IsInited() && option_ ? option_->_op->renderer.Get() : nullptr;
    return renderer && renderer->IsEnabled();
}

void ObjectWrapper::StartDelayedShow(int minimum, int maximum) {
    // A maximum below the minimum is raised to it: 500 and 200 always give 500. With 100 and 300,
    // a random value of 0.25 gives 150.
    const auto least = static_cast<float>(minimum), most = static_cast<float>(std::max(minimum, maximum));
    delay_ = std::make_unique<Delay>();
    delay_->duration = engine::Lerp(least, most, engine::RandomValue());
    SetActive(false);
    // The delay is counted in FrameUpdate, and an element that was idle has to be woken for that.
    Wake();
}

void ObjectWrapper::UpdateDelayedShow() {
    // The time starts with the loaded copy, not with the call to StartDelayedShow. A
    // SetActive(false) in between doesn't cancel the delay, which still ends with SetActive(true).
    if (!IsInited()) return;
    delay_->elapsed += GameConfig::DTime_Ms();
    if (delay_->elapsed <= delay_->duration) return;
    delay_.reset();
    SetActive(true);
}

void ObjectWrapper::SetCameraLayer(core::CameraLayer layer) {
    m_ObjectInfo->m_eCameraLayer = layer;
    const int number = static_cast<int>(layer);
    // Only the layer of the root is compared, which saves a walk through the tree when nothing
    // changes. Children with another layer are left alone if the root already has the right one.
    if (node_ && node_->layer != number) SceneObjectUtil::SetLayerRecursive(*node_, number);
}

void ObjectWrapper::SetWorldType(core::WorldType world) {
    m_eWorldType = m_ObjectInfo->m_eWorldType = world;
    if (!IsInited() || !node_) return;
    if (option_) option_->_eWorldType = world;
    // The camera layer follows the world only here, once a copy is loaded. Before that it stays
    // what the info says.
    SetCameraLayer(core::LayerIdUtil::FromWorld(world));
}

void ObjectWrapper::SetROVMask(std::uint32_t mask) {
    m_ObjectInfo->m_uROVMask = mask;
    if (!IsInited() || !option_) return;
    option_->SetROVMask(mask);
    option_->ApplyVisibility();
}

void ObjectWrapper::SetRenderParam(int value) {
    m_ObjectInfo->m_nRenderParam = value;
    if (IsInited() && option_) option_->SetSortingOrder(value);
}

// ---- Its place ----

void ObjectWrapper::ApplyPosition() {
    // The height offset is added on the way to the node and never stored in the info: y = 2 with
    // an offset of 0.5 puts the node at 2.5, and GetPosValue still gives 2.
    if (IsInited() && node_)
        node_->GetTransform().SetLocalPosition(m_ObjectInfo->m_pos + Vector3{0, m_fHeightOffset, 0});
}

void ObjectWrapper::ApplyScale() {
    if (IsInited() && node_) node_->GetTransform().SetLocalScale(engine::Scale(m_ObjectInfo->m_scale, extraScale_));
}

Vector3 ObjectWrapper::GetWorldPos() const {
    // Stores what it reads, although it is const, so the last known place is still there after the
    // node has gone.
    if (node_) m_ObjectInfo->m_worldPos = node_->GetTransform().Position();
    return m_ObjectInfo->m_worldPos;
}

bool ObjectWrapper::SetPosY(float y) {
    m_ObjectInfo->m_pos.y = y;
    ApplyPosition();
    return true;
}

void ObjectWrapper::SetRotate(float direction) {
    m_ObjectInfo->m_euler.y = direction;
    if (IsInited() && node_) ApplyDirection();
}

void ObjectWrapper::ApplyDirection() {
    const float direction = m_ObjectInfo->m_euler.y;
    // Starts from the angles that the node has now, so the other two axes keep theirs. The info
    // holds the direction in y in both kinds of game, but in flat ones it turns the node about z.
    Vector3 angles = node_->GetTransform().LocalEulerAngles();
    (GameConfig::Is2DGame() ? angles.z : angles.y) = direction;
    node_->GetTransform().SetLocalEulerAngles(angles);
}

void ObjectWrapper::SetEuler(Vector3 angles) {
    m_ObjectInfo->m_euler = angles;
    if (IsInited() && node_) ApplyRotation();
}
void ObjectWrapper::ApplyRotation() {
    node_->GetTransform().SetLocalEulerAngles(m_ObjectInfo->m_euler);
}

void ObjectWrapper::SetDirection(Vector3 point) {
    // The node stands in the scaled view, so the point has to be brought there before the two are
    // subtracted. A point at its own place gives direction 0.
    ScreenConfig::ApplyViewScale(point);
    SetRotate(AngleOf(point - GetWorldPos()));
}

Vector3 ObjectWrapper::GetDirectionXYZ() const {
    const float angle = GetRotate() * engine::kDegToRad;
    // At direction 0, facing z, this is (1, 0, 0); at 90, facing x, it is (0, 0, -1). The length
    // is always 1.
    return {std::cos(angle), 0, -std::sin(angle)};
}

float ObjectWrapper::GetViewAngle(float direction) {
    const float angle = direction * engine::kDegToRad;
    // The angle is turned into a vector because the view scale can stretch axes differently, which
    // changes angles. The result lies between -180 and 180, so 270 comes back as -90 where the
    // scale changes nothing.
    Vector3 seen{std::sin(angle), 0, std::cos(angle)};
    ScreenConfig::RemoveViewScale(seen);
    return std::atan2(seen.x, seen.z) * engine::kRadToDeg;
}

void ObjectWrapper::SetScale(Vector3 scale) {
    m_ObjectInfo->m_scale = scale;
    ApplyScale();
}
void ObjectWrapper::SetExtraScale(Vector3 scale) {
    extraScale_ = scale;
    ApplyScale();
}

// ---- Its parts ----

Node* ObjectWrapper::GetPartNode(Part part) const {
    const auto place = static_cast<std::size_t>(part);
    // A negative part becomes a huge number in the cast, so this one comparison covers both ends
    // of the range.
    return parts_ && place < parts_->size() ? (*parts_)[place].Get() : nullptr;
}

void ObjectWrapper::SetPartNode(Part part, Node* node) {
    const auto place = static_cast<std::size_t>(part);
    if (!parts_) parts_ = std::make_unique<SceneObjectUtil::PartNodes>();
    if (place < parts_->size()) (*parts_)[place] = node;
}

Node* ObjectWrapper::GetOrCreatePartNode(Part part, Node& parent, const AttachTransform& place) {
    // An existing mount point is returned as it is; parent and place count only for a new one.
    if (Node* own = GetPartNode(part)) return own;
    const auto index = static_cast<std::size_t>(part);
    if (!IsInited() || !node_ || index >= std::tuple_size_v<SceneObjectUtil::PartNodes>) return nullptr;
    if (!parts_) parts_ = std::make_unique<SceneObjectUtil::PartNodes>();
    Node& node = SceneObjectUtil::CreateNode(std::string(core::ModelPartUtil::GetPartName(static_cast<int>(part))),
                                             {.world = m_eWorldType, .id = m_uId});
    SceneObjectUtil::SetLayerRecursive(node, node_->layer);
    // Comes before the place is set, as position, scale and angles are meant relative to the
    // parent.
    SceneObjectUtil::ParentNode(parent, node, false);
    node.GetTransform().SetLocalPosition(place.position);
    node.GetTransform().SetLocalScale(place.scale);
    node.GetTransform().SetLocalEulerAngles(place.euler);
    // What floats over a head doesn't turn with it.
    if (part == Part::eEffect3) node.AddComponent<render::IgnoreRotation>();
    (*parts_)[index] = &node;
    return &node;
}

bool ObjectWrapper::GetPartPosition(Part part, bool inWorld, Vector3& position) {
    // Asking for a place can create a node: a missing mount point is made at the root, and the
    // answer is then the place of the root itself.
    const Node* node = IsInited() && node_ ? GetOrCreatePartNode(part, *node_) : nullptr;
    if (!node) return false;
    position = inWorld ? node->GetTransform().Position() : node->GetTransform().LocalPosition();
    ScreenConfig::RemoveViewScale(position);
    return true;
}

// ---- Its look ----

void ObjectWrapper::ApplyColor() {
    DisplayInfo& info = *m_ObjectInfo;
    // Only the red part of the intensity counts here, as a factor: a colour of 0.5 with r = 2
    // gives 1. The final colour is stored even before there is a copy.
    info.m_finalColor = info.m_color * info.m_colorIntensity.r;
    if (!IsInited() || !option_ || option_->IsPureNode()) return;
    option_->SetColorAll(info.m_finalColor);
    // The colour carries an alpha of its own, so the one from the info goes on after it.
    ApplyAlpha();
}

void ObjectWrapper::SetVecColor(float red, float green, float blue) {
    engine::Color& color = m_ObjectInfo->m_color;
    const engine::Color wanted{red, green, blue, color.a};
    if (!(std::exchange(color, wanted) == wanted)) ApplyColor();
}
void ObjectWrapper::SetColorIntensity(engine::Color intensity) {
    if (!(std::exchange(m_ObjectInfo->m_colorIntensity, intensity) == intensity)) ApplyColor();
}
void ObjectWrapper::ResetColor() {
    // The intensity stays as it was, and the next ApplyColor multiplies by it again.
    m_ObjectInfo->m_color = m_ObjectInfo->m_finalColor = engine::kWhite;
    if (!IsInited() || !option_) return;
    option_->ResetColor();
    ApplyAlpha();
}

void ObjectWrapper::ApplyAlpha() {
    // A solid element is skipped, since setting an alpha can swap in shaders that fade. So this
    // can't bring a faded one back to 1; MakeSolid does that.
    if (option_ && !IsAlmost(m_ObjectInfo->m_fAlpha, 1)) option_->SetAlpha(m_ObjectInfo->m_fAlpha);
}
void ObjectWrapper::ForceSetAlpha(float alpha) {
    if (IsAlmost(std::exchange(m_ObjectInfo->m_fAlpha, alpha), alpha)) return;
    // The colour keeps the same alpha, because SetVecColor takes it over from there.
    m_ObjectInfo->m_color.a = alpha;
    if (!IsInited() || !option_) return;
    alpha < 1 ? option_->SetAlpha(alpha) : MakeSolid();
}

/// What has faded has shaders that can. With them, parts of one body show through each other.
void ObjectWrapper::MakeSolid() {
    // Needs an option, which the caller has to check.
    option_->SetAlpha(1);
    SceneObjectUtil::ForEachRecord(*option_, [](render::GameObjectOptionNode& node) { node.RestoreSolidShader(); });
}

void ObjectWrapper::ResetFlash() {
    if (!option_) return;
    option_->RestoreColor();
    ApplyAlpha();
    option_->SetFlash(0);
}
void ObjectWrapper::SetOptionFloat(float flash) {
    if (IsInited() && option_) option_->SetFlash(flash);
}

void ObjectWrapper::SetDistortion(bool distortion) {
    if (node_) SceneObjectUtil::SetDistortion(*node_, distortion);
}
bool ObjectWrapper::IsDistortion() const {
    return option_ && option_->IsDistortion();
}
void ObjectWrapper::SetGray(bool gray) {
    // Gray lives in the option alone, not in the info, so it takes effect only from the time the
    // copy is bound.
    if (option_) option_->SetGray(gray);
}
bool ObjectWrapper::IsGray() const {
    return option_ && option_->IsGray();
}

void ObjectWrapper::SetCastOutline(bool on, const Outline& outline) {
    // New colours or widths are ignored while the outline is on. To change them, switch it off and
    // on again.
    if (!node_ || !option_ || option_->IsOutline() == on) return;
    option_->SetOutline(on);
    // Where the equipment was merged into one mesh, only the renderer of that child is outlined,
    // not the whole tree.
    if (!ObjectConfig::s_bUseEquipCombine || !m_ObjectInfo->m_bMergedEquip) return OutlineBelow(*node_, on, outline);
    const engine::Transform* merged = node_->GetTransform().Find("MergerEquip");
    if (auto* renderer = merged ? merged->GetNode().GetComponent<engine::Renderer>() : nullptr)
        OutlineRenderer(*renderer, on, outline);
}

void ObjectWrapper::OutlineBelow(Node& node, bool on, const Outline& outline) {
    // Stops at mount points and equipment, so whatever hangs on them gets no outline from this
    // element.
    if (parts_ && std::ranges::any_of(*parts_, [&](const auto& part) { return part.Get() == &node; })) return;
    auto* renderer = node.GetComponent<engine::Renderer>();
    // A renderer that can't be outlined ends the walk for its whole branch.
    if (renderer && !OutlineRenderer(*renderer, on, outline)) return;
    for (const engine::Transform* child : node.GetTransform().Children()) OutlineBelow(child->GetNode(), on, outline);
}

bool ObjectWrapper::OutlineRenderer(engine::Renderer& renderer, bool on, const Outline& outline) {
    render::GraphManager* shaders = render::GraphManager::Instance;
    engine::Material* material = shaders ? renderer.GetMaterial() : nullptr;
    if (!material || !material->GetShader()) return !on;
    if (!on) {
        // Takes the entry out while reading it, so a shader is put back once. A renderer without
        // an entry was never changed and keeps its shader.
        const auto before = shadersBeforeOutline_.extract(&renderer);
        if (before) material->SetShader(shaders->GetShader(before.mapped()).Get());
        // The flat outline wrote over "_Color", so the element's own colour is built again from
        // the info. Unlike ApplyColor, this multiplies by the whole intensity. The other outline
        // uses separate properties and needs no repair.
        if (before && ShaderIndexTable::Get2DOutlineId(before.mapped()) != 0) {
            engine::Color own = m_ObjectInfo->m_color * m_ObjectInfo->m_colorIntensity;
            own.a = m_ObjectInfo->m_fAlpha;
            material->SetMainColor(own);
        }
        return true;
    }
    const int id = shaders->GetShaderId(material->GetShader()->name);
    const int flat = ShaderIndexTable::Get2DOutlineId(id);
    // The flat variant goes first; its id of 0 means that the shader has none, and the general
    // table is asked instead.
    const auto variant = shaders->GetShader(flat != 0 ? flat : ShaderIndexTable::GetOutlineId(id));
    if (id < 0 || !variant) return false;
    // The number has to be noted before the shader is swapped, since afterwards the material only
    // names the variant.
    shadersBeforeOutline_[&renderer] = id;
    material->SetShader(variant.Get());
    if (flat != 0) {
        material->SetVector("_Color", outline.color1);
        material->SetVector("_OutLineColor", outline.color2);
        material->SetFloat("_Thickness", outline.width);
        return true;
    }
    material->SetVector("_OutLineColor1", outline.color1);
    material->SetVector("_OutLineColor2", outline.color2);
    material->SetFloat("_OutLineWidth", outline.width);
    return true;
}

bool ObjectWrapper::SetMaterialProperty(std::string_view partName, std::string_view property, engine::Vector4 value) {
    if (!option_) return false;
    option_->SetMaterialProperty(partName, property, value);
    return true;
}

int ObjectWrapper::GetVertexCount() const {
    return option_ ? option_->GetVertexCount() : 0;
}
int ObjectWrapper::GetFaceCount() const {
    return option_ ? option_->GetFaceEstimate() : 0;
}

// ---- Picking ----

void ObjectWrapper::ApplyPickShape() {
    if (!IsInited() || !option_) return;
    if (m_ObjectInfo->m_bUseCollider)
        option_->SetPickShape(m_ObjectInfo->m_colliderMin, m_ObjectInfo->m_colliderMax);
    else
        option_->ReleasePickShape();
}

void ObjectWrapper::SetUseCollider(bool use) {
    if (std::exchange(m_ObjectInfo->m_bUseCollider, use) != use) ApplyPickShape();
}

void ObjectWrapper::SetColliderBox(Vector3 center, Vector3 size) {
    // A centre of (0, 1, 0) and a size of (2, 2, 2) give corners (-1, 0, -1) and (1, 2, 1). Sizes
    // have to be positive, or the corners change places.
    m_ObjectInfo->m_colliderMin = center - size * 0.5f;
    m_ObjectInfo->m_colliderMax = center + size * 0.5f;
    if (IsInited() && node_) SceneObjectUtil::SetCollider(*node_, center, size);
    ApplyPickShape();
}

bool ObjectWrapper::Ray(const engine::Ray& ray) const {
    // Two switches have to agree: m_bRayPick allows the test, and m_bUseCollider provides the
    // shape to hit. Whether the element is seen isn't asked here.
    if (!IsInited() || !m_ObjectInfo->m_bRayPick || !option_) return false;
    const std::shared_ptr<render::PickShape>& shape = option_->_op->pickShape;
    return shape && shape->HitTest(ray.origin, ray.direction);
}

}  // namespace object
