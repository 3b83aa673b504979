#pragma once

#include <array>
#include <memory>
#include <string_view>
#include <unordered_map>

#include "engine/maths/Geometry.h"
#include "object/info/DisplayElement.h"
#include "object/info/PickResult.h"
#include "object/model/SceneObjectUtil.h"
#include "object/node/CopyState.h"
#include "object/tables/ModelResInfo.h"
#include "resource/items/ResourceRef.h"

namespace render {
class GameObjectOption;
}

namespace object {

struct AnimEventData;

/// An element that shows a copy of a resource.
///
/// It asks for the resource and copies it within the frame's budgets, then shows all that its info says. When it is
/// released, its factory may keep it with its copy, and `Reuse` gives it to the next who wants the same resource.
/// Every setter writes into the info first, and counts whether or not the copy is there. Main thread only.
class ObjectWrapper : public DisplayElement {
    ENGINE_TYPE(ObjectWrapper);

public:
    using Part = core::eBoneName;

    ObjectWrapper(std::uint32_t id, std::shared_ptr<render::DisplayInfo> info, core::ObjectType kind,
                  DisplayCreateCallback onCreated);
    ~ObjectWrapper() override;

    // ---- Its life ----

    bool IsInited() const final { return state_ == State::eLoaded; }
    /// Its resource can't be had. It stays empty.
    bool HasFailed() const { return state_ == State::eFailed; }
    /// It sleeps in its factory's cache.
    bool IsReleased() const { return state_ == State::eReleased; }
    /// 0 to 1.
    float GetLoadProgress() const;
    /// None until the copy is there.
    engine::Node* GetNode() const { return node_.Get(); }
    /// Simple things have none.
    render::GameObjectOption* GetOption() const;
    int GetResId() const { return m_ObjectInfo->m_uResID; }
    resource::ResourceItem* GetResource() const { return resource_.Get(); }

    bool FrameUpdate(float time, float deltaTime) override;
    bool IsIdle() const override { return state_ != State::eLoading && state_ != State::eReused && !delay_; }
    void Destroy() override;

    /// The factory's: puts it to sleep. False where its copy can't be used again.
    virtual bool Release();
    /// The factory's: the next life, which begins with the next frame. The info names the same resource.
    virtual void Reuse(std::uint32_t id, std::shared_ptr<render::DisplayInfo> info, DisplayCreateCallback onCreated);
    /// At the end of each frame: what may be loaded and copied in the next one.
    static void ResetFrameBudgets();
    /// It is loaded before all others.
    void SetImportObjectWrapper(bool important);
    /// It hangs on a figure, which isn't seen without it: it is loaded before new figures.
    void SetIsPart() { isPart_ = true; }

    // ---- Whether it is seen: it is while it is active, visible, shown and not shielded ----

    void SetActive(bool active);
    bool IsActive() const { return m_ObjectInfo->m_bActive; }
    void SetVisible(bool visible);
    bool IsVisible() const { return m_ObjectInfo->m_bVisible; }
    void SetShow(bool show);
    bool IsShowFlag() const { return m_ObjectInfo->m_bShow; }
    void SetShield(bool shield);
    /// There are too many of its mask, see core::RenderObjectVisiableMask. In this life only.
    void SetMasked(bool masked);
    bool IsMasked() const { return isMasked_; }
    /// All of these but active.
    bool IsSeen() const;
    /// Its main renderer is switched on.
    bool IsShowing() const;
    /// Becomes active some time after it is loaded, in milliseconds.
    void StartDelayedShow(int minimum, int maximum);

    void SetLayer(core::RenderLayer layer) { m_ObjectInfo->m_eRenderLayer = layer; }
    void SetCameraLayer(core::CameraLayer layer);
    void SetWorldType(core::WorldType world);
    bool IsNotTrueWorld() const { return m_ObjectInfo->m_eWorldType != core::WorldType::eTrueWorld; }
    std::uint32_t ROVMask() const { return m_ObjectInfo->m_uROVMask; }
    void SetROVMask(std::uint32_t mask);
    void SetRenderParam(int value);

    // ---- Its place. Angles in degrees; a direction is the angle about the vertical axis, 0 along z. ----

    void GetPosValue(engine::Vector3& position) const { position = m_ObjectInfo->m_pos; }
    /// In the world; before it is loaded, what was last known.
    engine::Vector3 GetWorldPos() const;
    bool SetPosY(float y);
    float GetRotate() const { return m_ObjectInfo->m_euler.y; }
    void SetRotate(float direction);
    engine::Vector3 GetEuler() const { return m_ObjectInfo->m_euler; }
    void SetEuler(engine::Vector3 angles);
    /// Turns it towards a point.
    virtual void SetDirection(engine::Vector3 point);
    /// To its right.
    engine::Vector3 GetDirectionXYZ() const;
    /// As the camera sees a direction.
    static float GetViewAngle(float direction);
    float GetViewRotate() const { return GetViewAngle(GetRotate()); }

    engine::Vector3 GetScale() const { return m_ObjectInfo->m_scale; }
    void SetScale(engine::Vector3 scale);
    /// Multiplied with the scale.
    engine::Vector3 GetExtraScale() const { return extraScale_; }
    void SetExtraScale(engine::Vector3 scale);
    /// Again to where the info says, after a change of the view.
    void RefreshPosition() { ApplyPosition(); }

    // ---- Its parts ----

    /// The mount point or piece of equipment. None where the model has none, or isn't there.
    engine::Node* GetPartNode(Part part) const;
    /// From now on another node is the mount point; null for none.
    void SetPartNode(Part part, engine::Node* node);
    /// Makes a mount point where the model has none. None before it is loaded.
    engine::Node* GetOrCreatePartNode(Part part, engine::Node& parent, const AttachTransform& place = {});
    /// False, and nothing changed, before it is loaded.
    bool GetPartPosition(Part part, bool inWorld, engine::Vector3& position);

    // ---- Its look ----

    void SetVecColor(float red, float green, float blue);
    /// Its first number multiplies the colour.
    void SetColorIntensity(engine::Color intensity);
    void ResetColorIntensity() { SetColorIntensity(engine::kWhite); }
    engine::Color GetColorIntensity() const { return m_ObjectInfo->m_colorIntensity; }
    void ResetColor();
    void ForceSetAlpha(float alpha);
    /// Where it has faded, shaders that it got since become those that can fade.
    void ApplyAlpha();
    /// As if it hadn't faded, until then.
    void MakeSolid();
    void ResetFlash();
    void SetOptionFloat(float flash);
    void SetCastShadow(bool cast) { m_ObjectInfo->m_bCastShadow = cast; }
    bool IsCastShadow() const { return m_ObjectInfo->m_bCastShadow; }
    void SetDistortion(bool distortion);
    bool IsDistortion() const;
    void SetGray(bool gray);
    bool IsGray() const;

    struct Outline {
        engine::Vector4 color1, color2;
        float width = 0;
    };
    void SetCastOutline(bool on, const Outline& outline);
    /// An empty name means the whole object. False before it is loaded.
    bool SetMaterialProperty(std::string_view partName, std::string_view property, engine::Vector4 value);
    int GetVertexCount() const;
    int GetFaceCount() const;

    /// The speed of its animations and particles.
    float UpdateScale() const { return updateScale_; }
    void SetUpdateScale(float speed);

    // ---- Picking ----

    const std::shared_ptr<PickResultItem>& GetPickResult() const { return pickResult_; }
    void SetRayPick(bool pick) { m_ObjectInfo->m_bRayPick = pick; }
    bool IsRayPick() const { return m_ObjectInfo->m_bRayPick; }
    /// Rays hit the box of its info.
    void SetUseCollider(bool use);
    void SetColliderBox(engine::Vector3 center, engine::Vector3 size);
    bool Ray(const engine::Ray& ray) const;

    /// For those that play animation events.
    virtual void PassEvent(std::shared_ptr<AnimEventData> /*event*/) {}

protected:
    enum class State { eLoading, eCopying, eLoaded, eFailed, eReleased, eReused, eDestroyed };
    State state() const { return state_; }

    /// Whether it can show resources of that kind. Others are tried all the same, with an error in the log.
    virtual bool CanShow(resource::ResType kind) const;
    /// A new copy of the loaded resource; null where it has none. Kinds whose resource is no node make their own.
    virtual engine::Node* CopyOf(resource::ResourceItem& resource, core::CameraLayer layer);
    /// Makes the copy and hands it to Bind. Kinds whose copy takes longer do that in a later frame, unless the element
    /// was destroyed meanwhile.
    virtual void MakeCopy(resource::ResourceItem& resource);
    /// Null where there can't be a copy.
    void Bind(engine::Node* copy);
    /// Gives the copy back, which somebody else may have ended. Kinds that made their own end it here.
    virtual void ReturnCopy(resource::ResourceItem& resource, const engine::Handle<engine::Node>& copy);
    /// A copy is there, new or used before: shows all that the info says. Kinds add what they have.
    virtual void ApplyInfo();
    /// The same, once for each new copy, before that.
    virtual void OnBound() {}
    /// After the one who wanted it was told. It may have been released meanwhile: see IsInited.
    virtual void OnLoadDone() {}
    virtual void ApplyActive();
    virtual void ApplySpeed();
    /// After a change of the direction alone, and of all angles.
    virtual void ApplyDirection();
    virtual void ApplyRotation();
    void ApplyPosition() override;
    void ApplyVisible();
    void ApplyPlace();

    std::unique_ptr<SceneObjectUtil::PartNodes> parts_;  ///< of models alone
    bool waitsForBudget_ = true;                         ///< else it is asked for and copied at once
    bool isSimple_ = false;  ///< nothing but a node at a place, seen or not: no option, colours, shaders or picking

private:
    void Load();
    void Begin();
    void EndCopy();
    void Fail();
    void UpdateDelayedShow();
    void ApplyScale();
    void ApplyColor();
    void ApplyPickShape();
    void ApplyShader();
    void OutlineBelow(engine::Node& node, bool on, const Outline& outline);
    bool OutlineRenderer(engine::Renderer& renderer, bool on, const Outline& outline);

    State state_ = State::eLoading;
    bool isAskedFor_ = false, isImportant_ = false, isMasked_ = false, isPart_ = false;
    engine::Handle<engine::Node> node_;
    engine::Handle<render::GameObjectOption> option_;
    resource::ResourceRef resource_;
    std::unique_ptr<CopyState> asNew_;

    engine::Vector3 extraScale_ = engine::kOne;
    float updateScale_ = 1;
    std::shared_ptr<PickResultItem> pickResult_ = std::make_shared<PickResultItem>();
    std::unordered_map<engine::Renderer*, int> shadersBeforeOutline_;  ///< numbers, while the outline is on
    struct Delay {
        float elapsed = 0, duration = 0;  ///< milliseconds
    };
    std::unique_ptr<Delay> delay_;
};

}  // namespace object
