#pragma once

#include "object/display/DisplayObject.h"
#include "resource/items/ResourceRef.h"

namespace object {

class EquipFlashFeature;

/// The figure of games in space. It can borrow the material of a suit, and what is new on it flashes.
class MaterialSwapObject3D : public DisplayObject {
    ENGINE_TYPE(MaterialSwapObject3D);

public:
    explicit MaterialSwapObject3D(Birth birth);

    /// By the table of features. The latest suit for a part counts, also for other models of the figure. Models without
    /// that part wear it as a whole.
    void ChangeDisplayMaterial(const std::string& suit, Part part) override;
    /// `part` as for EquipFlashFeature::StartFlash.
    void FlashObject(engine::Node& object, int part = -1);
    void FlashPart(Part part);

    void CopyDisplayStateTo(DisplayObject& target) override;
    void Destroy() override;

protected:
    void OnEquipLoaded(engine::Node& piece, int part) override;
    void OnItemAttached(AttachItem& item) override;
    void OnItemDetached(AttachItem& item) override;
    void OnChildObjectAttached(DisplayObject& child) override;
    void OnChildObjectDetached(DisplayObject& child) override;

private:
    void Wear(int resourceId, Part part);
    void OnSuitEnded();
    void OnModel(DisplayObject& self, int userValue, const engine::Value& userObject);
    void ApplySuitMaterial(Part part, resource::ResourceItem& suit);
    void StopFlash(engine::Node* object);

    struct Suit {
        resource::ResourceRef resource;
        bool isApplied = false;  ///< to the model that it has now
    };
    std::map<Part, Suit> suits_;
};

}  // namespace object
