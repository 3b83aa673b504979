#pragma once

#include <optional>

#include "object/display/DisplayObject.h"
#include "resource/items/ResourceRef.h"

namespace object {

/// Dresses a figure: the pieces of its model, "mod_chest" to "mod_shoes", take over the meshes, materials and bones of
/// other models.
///
/// Each piece has at most one wish, the latest. Until that can be had, the figure goes on wearing what it has. Clothes
/// that somebody has worn before are there at once; of the others, one kind is put on in a frame. Wishes for pieces
/// that the model doesn't have are ignored. Another model gets the same clothes.
class EquipManagerFeature : public EquipSlot {
    ENGINE_TYPE(EquipManagerFeature);

public:
    using Part = core::eBoneName;
    using EquipSlot::EquipSlot;

    /// So many seconds after a wish nothing is loaded for it: the next one may come.
    static inline float s_fChangeDelay = 0.01f;

    /// By the table of features. No name and "0" take the piece off. 1 where it was passed on to the model; 0 while
    /// there is none, and for taking off.
    int ChangeEquipment(const std::string& equipment, int part, const EquipChangedCallback& onChanged) override;
    int ChangeEquipmentById(int resourceId, int part, const EquipChangedCallback& onChanged) override;
    /// The model's own piece comes back.
    void RemoveEquipment(Part part) override;
    void RefreshAllParts() override;

    /// No piece waits for anything.
    bool TryFinishLoading() override;
    bool IsFinished() { return TryFinishLoading(); }

    /// The model's node. None for a piece that it doesn't have.
    engine::Node* GetPartObject(Part part) const;
    /// What shows the piece: its node, or the one mesh of a whole suit.
    virtual engine::Node* GetShownObject(Part part) const { return GetPartObject(part); }
    /// One mesh in the place of all pieces. None while they show themselves.
    virtual engine::Node* GetMergedObject() const { return nullptr; }
    /// Both wait for a piece that is on its way.
    void SetPartMaterial(Part part, engine::Handle<engine::Material> material) override;
    /// `mode` is the number of colours, 2 or 3.
    void SetPartEffectColor(Part part, int mode, const std::array<engine::Color, 3>& colors) override;

    /// Those that are on their way.
    std::vector<resource::ResourcePtr> GetPartResources() const override;
    /// All that it holds, and for how many pieces.
    std::map<resource::ResourcePtr, int> GetResourceRefCounts() const override;
    std::vector<int> GetEquippedResIds() const override;
    /// What it wears there, or will as soon as that is loaded. 0 for the model's own.
    int GetEquippedResId(Part part) const {
        const Piece* piece = Find(part);
        return !piece || piece->isDefault ? 0 : piece->wishId != 0 ? piece->wishId : piece->wornId;
    }
    void CopyModPartsFrom(const EquipSlot& other) override;
    void CopyTo(core::TrackedObject* target, bool copyFlag) const override;

    bool Init() override;
    void OnCreated() override;
    void OnDisplayChanged(int displayId) override;
    void Update(float time, float deltaTime) override;
    void Deactivate() override;
    void Destroy() override;

protected:
    /// The model's pieces have changed.
    virtual void OnPartsChanged(const std::vector<Part>& /*parts*/) {}
    /// After that, for whoever wanted one of them.
    virtual void FirePartCallback(const EquipChangedCallback& onChanged, Part part);
    /// Of the clothes that all pieces belong to. Null where they differ or one is painted, and for the model's own.
    resource::ResourceItem* CommonSuit() const;

    const SceneObjectUtil::PartNodes& PartNodes() const { return nodes_; }
    const SceneObjectUtil::BoneNodes& Bones() const { return bones_; }

private:
    static constexpr int kPieces = 5;
    struct EffectColors {
        int mode;
        std::array<engine::Color, 3> colors;
    };
    struct Piece {
        int wornId = 0;              ///< 0 is the model's own
        resource::ResourceRef worn;  ///< owns its mesh and textures
        int wishId = 0;              ///< 0 for none
        resource::ResourceRef coming;
        float delay = 0;
        bool isDefault = false;  ///< the wish, or what it wears, is the model's and not somebody's
        EquipChangedCallback onChanged;
        engine::Handle<engine::Material> material;  ///< to come, as the next one
        std::optional<EffectColors> colors;
        /// How it looked before it got another material than its clothes have. The next clothes look so again.
        struct Unpainted {
            engine::Handle<engine::Shader> shader;
            engine::Color color;
            engine::Color figureColor;  ///< at that time; a later one is on the piece already
        };
        std::optional<Unpainted> unpainted;
    };
    static Part PartAt(int place) { return static_cast<Part>(core::ModelPartUtil::GetFirstModPart() + place); }
    Piece* Find(Part part);
    const Piece* Find(Part part) const { return const_cast<EquipManagerFeature*>(this)->Find(part); }
    template <class F>
    void ForEachPiece(F&& visit);

    /// One that has ended itself is none: what it should wear waits for the next.
    bool HasModel() const { return isBound_ && IsInited(); }
    void Wish(int resourceId, Part part, const EquipChangedCallback& onChanged, bool isDefault = false);
    void WishDefaults();
    static void DropWish(Piece& piece);
    /// False while its resource is on its way.
    bool IsHere(Piece& piece, float deltaTime);
    /// On all pieces that wait for it.
    void PutOn(int resourceId);
    bool Swap(Piece& piece, Part part, const SceneObjectUtil::PartNodes& clothes, const std::string& name);
    /// Those that wait for the piece, once it is there.
    void ApplyLooks(Piece& piece, Part part);
    void ApplyMaterial(Piece& piece, engine::Node& node);
    void ApplyColors(Piece& piece, engine::Node& node);
    void RestartEffects();

    std::array<Piece, kPieces> pieces_;
    bool isBound_ = false;  ///< the model is there
    SceneObjectUtil::PartNodes nodes_;
    SceneObjectUtil::BoneNodes bones_;
};

}  // namespace object
