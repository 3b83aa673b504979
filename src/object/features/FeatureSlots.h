#pragma once

#include <array>
#include <cstdint>
#include <map>
#include <string>
#include <vector>

#include "core/enums/ModelParts.h"
#include "engine/graphics/Material.h"
#include "engine/objects/Delegate.h"
#include "object/features/ObjectFeature.h"
#include "resource/items/ResourceItem.h"

namespace engine {
class Node;
}

/// What a display object asks of the features in its slots. A slot may stay empty: then it does without.
namespace object {

template <FeatureType type>
struct FeatureSlot : ObjectFeature {
    static constexpr FeatureType kSlot = type;
    using ObjectFeature::ObjectFeature;
};

/// A piece of clothing hangs on the model now.
using EquipChangedCallback = engine::Delegate<void(engine::Node& piece, int part)>;

/// Clothes: see core::eBoneName for their places.
struct EquipSlot : FeatureSlot<FeatureType::eFT_EquitManager> {
    using FeatureSlot::FeatureSlot;
    /// By name, or by the id of its resource, 0 to take it off.
    virtual int ChangeEquipment(const std::string& equipment, int part, const EquipChangedCallback& onChanged) = 0;
    virtual int ChangeEquipmentById(int resourceId, int part, const EquipChangedCallback& onChanged) = 0;
    virtual void RemoveEquipment(core::eBoneName part) = 0;
    virtual void RefreshAllParts() = 0;
    /// Nothing is on its way any more.
    virtual bool TryFinishLoading() = 0;
    virtual void SetPartMaterial(core::eBoneName part, engine::Handle<engine::Material> material) = 0;
    virtual void SetPartEffectColor(core::eBoneName part, int mode, const std::array<engine::Color, 3>& colors) = 0;
    virtual std::vector<resource::ResourcePtr> GetPartResources() const = 0;
    virtual std::map<resource::ResourcePtr, int> GetResourceRefCounts() const = 0;
    virtual std::vector<int> GetEquippedResIds() const = 0;
    virtual void CopyModPartsFrom(const EquipSlot& other) = 0;
    /// Its pieces are drawn one by one, not as one mesh.
    virtual bool IsSeparateParts() const { return true; }
};

struct ColorSlot : FeatureSlot<FeatureType::eFT_Colorful> {
    using FeatureSlot::FeatureSlot;
    virtual void SetColor(std::uint32_t color) = 0;
    virtual void SetVecColor(float red, float green, float blue) = 0;
    virtual void ResetColor() = 0;
    virtual engine::Color GetColor() const = 0;
    virtual bool TrySetColor(engine::Color color) = 0;
    virtual void RestoreColor() = 0;
};

struct PathSlot : FeatureSlot<FeatureType::eFT_FindPath> {
    using FeatureSlot::FeatureSlot;
    using Path = std::vector<engine::Vector3>;
    /// Finds a way, and walks it. Both give the way, which is empty where there is none.
    virtual Path Go(engine::Vector3 target, float speed, float turnTime) = 0;
    virtual Path GotoPath(const Path& path, float speed, float turnTime) = 0;
};

struct DistortionSlot : FeatureSlot<FeatureType::eFT_Distortion> {
    using FeatureSlot::FeatureSlot;
    virtual void SetCastDistortion(bool cast) = 0;
};

struct GraySlot : FeatureSlot<FeatureType::eFT_Gray> {
    using FeatureSlot::FeatureSlot;
    virtual void SetCastGray(bool cast) = 0;
};

struct OutlineSlot : FeatureSlot<FeatureType::eFT_Outline> {
    using FeatureSlot::FeatureSlot;
    virtual void SetCastOutline(int mode, engine::Color color1, engine::Color color2, float width) = 0;
};

struct XRaySlot : FeatureSlot<FeatureType::eFT_XRay> {
    using FeatureSlot::FeatureSlot;
    virtual void SetXRayColor(std::uint32_t color) = 0;
    /// It shows with the next OnCreated.
    virtual void SetXRayEnable(bool enable) = 0;
    /// Hides it until then.
    virtual void TakeOff() = 0;
};

/// Pictures of itself that it leaves behind.
struct AfterImageSlot : FeatureSlot<FeatureType::eFT_AferImage> {
    using FeatureSlot::FeatureSlot;
    struct Settings {
        bool enable = false;
        engine::Color mixColor{0.5f, 0.5f, 0.5f, 1};
        float duration = 0, interval = 0;  ///< seconds
    };
    virtual Settings GetSettings() const = 0;
    virtual void SetSettings(const Settings& settings) = 0;
    virtual void Clear() = 0;
};

struct ShadowSlot : FeatureSlot<FeatureType::eFT_Shadow> {
    using FeatureSlot::FeatureSlot;
    enum class Override : int { eNone = 0, eReal = 1, eFake = 2 };

    /// Where shadows fall, and in w their size; and whether figures have any. The registry sets them.
    static inline engine::Vector4 s_defaultParam;
    static inline bool s_shadowFlag = true;

    /// The figure has moved.
    virtual void LateUpdate(float time, float deltaTime) = 0;
    virtual void SetQualityLevel(int level) = 0;
    virtual void SetShadowOverride(Override mode) = 0;
    virtual void SetFakeShadowSize(float size) = 0;
    virtual void SetShadowSize(float size) = 0;
    virtual void RefreshShadow() = 0;
    virtual void Disable() = 0;
    virtual engine::Vector4 GetShadowParam() const = 0;
};

/// Places around the model that are no bones of it.
struct PointSlot : FeatureSlot<FeatureType::eFT_VP> {
    using FeatureSlot::FeatureSlot;
    virtual void LateUpdate(float time, float deltaTime) = 0;
    virtual std::vector<engine::Node*> GetPoints() const = 0;
};

}  // namespace object
