/*
 * Draws the quads whose records the manager changes: shadows, pictures that share a material, and
 * single pictures. Update carries the records over to the drawing objects, so a changed record
 * shows only after the next Update.
 */
#include "object/quads/CombineItem.h"

#include "engine/graphics/Texture.h"
#include "render/option/GameObjectOption.h"

namespace object {

using core::CombineType;

// ---- Shadows ----

CombineItem::CombineItem(CombineType type)
    : CombineItemBase(type, std::make_unique<SlotRecordPool>(BottomShadowObject::kShadows)) {}

CombineItem::~CombineItem() {
    // The shadows draw with the texture instance, so they go before it is released.
    shadows_ = nullptr;
    if (texture_.Get() && !instance_.IsNone()) texture_->ReleaseInstance(instance_);
}

void CombineItem::OnTextureLoaded() {
    if (!texture_.IsThere()) return;
    instance_ = texture_->CreateInstance();
    engine::Object* texture = instance_.AsObject().Peek();
    // Without a proper texture shadows_ stays empty, and Update has nothing to show.
    if (!texture || !texture->GetType().Is(engine::TypeOf<engine::Texture>())) return;
    shadows_ = std::make_unique<BottomShadowObject>(static_cast<engine::Texture*>(texture));
}

void CombineItem::Update() {
    constexpr int kShadowTexture = 4;
    // Loading waits for the first shadow and is asked for only while the state is eNone, not once
    // a frame.
    if (!Records().IsEmpty() && texture_.GetState() == resource::ResourceRef::State::eNone)
        texture_.Load({.id = kShadowTexture}, {this, &CombineItem::OnTextureLoaded});
    if (shadows_ && isVisible_) shadows_->Show(Records().GetRecords());
}

void CombineItem::SetVisible(bool visible) {
    isVisible_ = visible;
    if (shadows_) shadows_->SetVisible(visible);
}

// ---- Pictures ----

ImageCombineItem::ImageCombineItem(CombineType type) : CombineItemBase(type, std::make_unique<OrderedRecordPool>()) {}

void ImageCombineItem::SetTexture(engine::Handle<engine::Material> material) {
    material_ = material;
    // The sheets were made with the old material; the next Update makes new ones.
    sheets_.Drop();
}

void ImageCombineItem::Update() {
    sheets_.Begin();
    if (material_ && isVisible_)
        for (const CombineRecord* record : Records().GetRecords())
            sheets_.Next([this] { return std::make_unique<UICombineSprite>(eType(), *material_); })
                .Add(record->rect, record->uvRect, record->color);
    // Runs even when nothing was added, as when the item is hidden or has no material.
    sheets_.Show();
}

// ---- Single ones ----

QuadCombineObject::QuadCombineObject(engine::Handle<engine::Texture> texture, bool selfManaged)
    : CombineRenderer("ui_quad_object"), isSelfManaged(selfManaged) {
    constexpr int kPane = 44;
    Build(std::make_unique<render::ScreenQuad>(), kPane, texture);
    // Puts the record's starting values into the material at once, without waiting for the
    // manager's next round.
    Update();
}

void QuadCombineObject::Update() {
    if (!Material()) return;
    Material()->SetVector("_PosOffset", record.rect);
    Material()->SetVector("_UVOffset", record.uvRect);
    Material()->SetVector("_Color", record.color);
}

void QuadCombineObject::SetTag(int tag) {
    if (GetNode()) GetNode()->GetComponent<render::GameObjectOption>()->extra = tag;
}

}  // namespace object
