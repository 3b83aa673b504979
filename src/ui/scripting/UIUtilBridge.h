#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/scene/Node.h"
#include "ui/show/UIScreenEdges.h"

namespace ui {

class UIPanel;

/// What scripts do with windows and their parts beside what each component offers: places on the screen, short
/// animations, guides that point at something, and the order of effects.
///
/// Things are named by find-id and index; 0 and -1 mean the instance's top node. Missing ones throw
/// NullReferenceError, unless a function says that nothing happens then. Main thread only.
class UIUtilBridge : public UIScreenEdges {
public:
    using Node = engine::Node;
    using Transform = engine::Transform;
    using Vector3 = engine::Vector3;

    /// One of them, as scripts name it.
    struct Part {
        int findId, index;
    };
    /// The place in the world that was converted last.
    static inline Vector3 worldPos;

    // ---- The screen ----

    static void SetUseNotchView(bool useNotch, bool editorTestAnchor);
    /// The size that pictures are fitted to. A rate of 0 or less keeps the last one.
    static void SetFitWidthHeight(float width, float height, float rate);
    static int GetScreenWidth();
    static int GetScreenHeight();
    static float GetLeftAdpateAnchor();
    static float GetRightAdpateAnchor();

    // ---- Places. `world` is the scene's, as the player's camera shows it. ----

    static Vector3 WorldToUILocalPosRelative(Vector3 world, Part reference);
    static void WorldToUILocalPosByGo(Vector3 world, Part reference, Part target);
    /// In the space of a layer. Without an interface nothing happens.
    static void WorldToUILocalPosByGoInHeadPanel(Vector3 world, Part target, int layer);
    /// From a thing's space into a layer's. Zero where one is missing.
    static Vector3 WorldPosToLayoutLocalPos(float x, float y, Part part, int layer);
    static Vector3 WorldPosToLayoutLocalPosQuick(float x, float y, int layer);
    /// Where the pointer is, in the space of the part's parent. The index always means a bound part.
    static Vector3 GetRelateMousePiont(int findId, int index);
    /// Where the last click was, in the interface's world.
    static Vector3 GetMouseWorldPos();
    static Vector3 GetMousePosition();

    /// Degrees between two directions, of which the opposite ones count as the same.
    static float AngleOffset(float x1, float y1, float x2, float y2);
    static Vector3 Vector3Rotate(Vector3 vector, Vector3 axis, float degrees);
    static bool IsLocChange(float x1, float y1, float x2, float y2);

    // ---- Animations ----

    /// Then the whole instance ends.
    static void FlyToPosTween(int findId, int index, float x, float y);
    /// These fly copies, which end.
    static void FlyToPosTweenClone(Part source, Part target);
    static void FlyToPosTweenArrClone(const std::vector<int>& sourceFindIds, const std::vector<int>& sourceIndexes,
                                      Part target);
    /// Nothing for a missing one, as in makeGoGray.
    static void ShakeGo(int findId, int index, float duration);

    // ---- Looks and order ----

    static void makeGoGray(int findId, int index, bool gray, bool childSprites = false, bool labels = false);
    static void makeGoGrayByGO(Node* object, bool gray, bool childSprites = false, bool labels = false);
    static void SetChildsSpriteDepth(int findId, int index, int depth);
    static void ResetParticleSystem(int findId, int index);
    static std::vector<float> GetBoxCollider2DSize(int findId, int index);
    static void AddUIEffectSortOrderBind(int findId, int index, bool isForce);
    static void UIEffectSortOrderAddChild(Part parent, Part child);
    static void UIEffectSortOrderUpdateRenderList(int findId, int index);
    /// Scrolls a panel so that the item comes to lie at its middle, and `offset` higher.
    static void SetPanelOffsetByItem(Part panel, Part item, float offset);
    /// Letters without markup.
    static int CalculateTextValidLength(const std::string& text);

    // ---- Guides, which lie above what they point at ----

    static UIPanel* GetPanelInParent(Transform* transform);
    /// The layer that it lies in; null outside all.
    static Transform* GetLayerParent(Transform& transform);
    static void SetGuidePanelParent(Part guide, Part target, bool besidePanel);
    static void SetFunctionGuidePanelParent(Part guide, bool resetPosition, Part reference);
    static void SetGuideAutoPositionState(Part guide, Part target, bool follow);
    static void SetGuideFixedPositionState(int findId, int index, bool fixed);

    // ---- Things that show and hide with their former parent ----

    static void BindActiveAndChangeParent(Part part, Part parent, bool resetPosition);
    static void BindActiveSetValue(int findId, int index, bool active);

    /// For logs and crash reports: two halves of a 64-bit number.
    static void SetLogPlayerID(std::uint32_t low, std::uint32_t high);
};

}  // namespace ui
