#pragma once

#include "ui/base/StreamDataBehaviour.h"
#include "ui/base/UIEnums.h"
#include "ui/widget/AnchorPoint.h"

namespace ui {

class UIRoot;

/// A rectangle of the interface: a widget or a panel.
///
/// Its four sides can be tied to other rectangles, nodes or cameras. Anchors are settled in `Update`, once a frame and
/// those of the targets and of all above first, so that a chain settles within one frame.
///
/// A class of its own overrides the hooks below, not those of a component, and calls its base in each.
class UIRect : public StreamDataBehaviour {
    ENGINE_TYPE(UIRect);

public:
    AnchorType mAnchorType = AnchorType::None;
    /// None until the rectangle is anchored for the first time.
    std::shared_ptr<AnchorPoint> leftAnchor, rightAnchor, bottomAnchor, topAnchor;
    AnchorUpdate updateAnchors = AnchorUpdate::eOnEnable;

    // ---- Anchors ----

    bool isFullyAnchored() const { return mAnchorType != AnchorType::None; }
    bool isAnchored() const { return isFullyAnchored() && GetCanBeAnchored(); }
    virtual bool GetIsAnchoredHorizontally() const;
    virtual bool GetIsAnchoredVertically() const;
    virtual bool GetCanBeAnchored() const { return true; }

    void SetAnchorType(AnchorType type);
    /// All four sides to one target, with the relative parts as they are.
    void SetAnchorTransform(engine::Transform* target);
    void SetAnchor(engine::Node* target);
    /// The sides at so many units from the target's.
    void SetAnchor(engine::Node* target, int left, int bottom, int right, int top);
    /// The sides at parts of the target, from 0 to 1.
    void SetAnchor(engine::Node* target, float left, float bottom, float right, float top);
    struct Sides {
        float left = 0;
        int leftOffset = 0;
        float bottom = 0;
        int bottomOffset = 0;
        float right = 1;
        int rightOffset = 0;
        float top = 1;
        int topOffset = 0;
    };
    void SetAnchor(engine::Node* target, const Sides& sides);
    /// To the parent, in pixels from its upper left corner.
    void SetScreenRect(int left, int top, int width, int height);

    /// Finds rectangles and cameras of the targets again.
    void ResetAnchors();
    /// Settles the anchors now.
    void UpdateAnchors();
    void ResetAndUpdateAnchors();
    void UpdateWindowsAnchors();

    /// Keeps the targets and changes the offsets so that the sides lie there, in the parent's space.
    void AnchorTo(float x, float y, float width, float height);

    // ---- Where it lies ----

    virtual FourPoints GetLocalCorners() const = 0;
    virtual FourPoints GetWorldCorners() const = 0;
    /// The middles of its sides in the world, or in the given space.
    virtual FourPoints GetSides(engine::Transform* relativeTo) const;
    /// Moves and sizes it; (x, y) is the lower left corner in the parent's space. Anchors are kept and follow.
    virtual void SetRect(float x, float y, float width, float height) = 0;

    // ---- What is above and below ----

    engine::Node* cachedGameObject() const { return &GetNode(); }
    engine::Transform* cachedTransform() const { return &GetTransform(); }
    /// The nearest rectangle above; null for the topmost.
    UIRect* parent() const;
    bool HasParent() const { return parent() != nullptr; }
    UIRoot* root() const;
    /// The camera that draws its layer; null where there is none.
    engine::Camera* anchorCamera() const;
    /// To be called, or sent as a message, after the node got another parent.
    virtual void ParentHasChanged();

    // ---- How it shows ----

    /// Up to this alpha, nobody sees it.
    static constexpr float kLeastAlpha = 0.001f;
    virtual float GetAlpha() const { return 1; }
    virtual void SetAlpha(float alpha);
    /// Works out `finalAlpha`, once for each frame.
    virtual float CalculateFinalAlpha(int frame) = 0;
    virtual void Invalidate(bool includeChildren);
    /// The alpha changed, its own or that of something above. All below it hears of it too.
    virtual void Fade();

    void Awake() override;
    void OnEnable() override;
    void Start() override;
    void Update() override;
    void OnDisable() override;
    void OnDestroy() override;

protected:
    /// At the start and each time that it is enabled after that.
    virtual void OnInitRect();
    /// Once, after the first OnInitRect.
    virtual void OnStartRect() {}
    /// Each frame, after the anchors.
    virtual void OnFrameUpdate() {}
    /// Moves the rectangle to where its anchors are. At least one has a target.
    virtual void ApplyAnchors() = 0;

    /// The sides that the anchors ask for, in the parent's space.
    struct Edges {
        float left = 0, bottom = 0, right = 0, top = 0;
        float z = 0;  ///< of a target without sides: below 0 it lies behind the camera
    };
    /// Sides without a target stay where `now` has them.
    Edges FindEdges(const Edges& now) const;
    /// How far from the camera it lies.
    float GetCameraRayDistance() const;
    /// Where a target that has no sides shows, in the given space.
    engine::Vector3 GetAnchorLocalPos(const AnchorPoint& anchor, engine::Transform* relativeTo) const;

    bool HasStarted() const { return started_; }

private:
    template <class F>
    void ForEachAnchor(F&& work) const;
    void UpdateAnchorsNow(int frame);
    /// Has the anchors of all above it worked out, and then its own, if they are due.
    void Settle(int frame);
    void CreateAnchors();
    void SetTarget(engine::Transform* target);
    UIRect* FindParent() const;
    /// Does nothing for one that lies there already.
    void JoinParent();
    void LeaveParent();

    /// Also those that are switched off, as long as their nodes are active.
    std::vector<engine::Handle<UIRect>> children_;
    mutable engine::Handle<UIRect> parent_;
    mutable bool parentKnown_ = false;
    bool hasJoined_ = false;  ///< it is among the parent's children
    bool anchorsKnown_ = false, anchorsDirty_ = true, started_ = false;
    int anchorFrame_ = -1;

public:
    /// The own alpha times those of all above, as it was worked out last.
    float finalAlpha = 1;
    /// What it shows has to be built anew.
    bool mChanged = true;
};

}  // namespace ui
