/*
 * Joins widgets whose shaders share one merger shader into a single draw call. Create looks that
 * shader up by name and falls back to a plain draw call where there is none. Each widget that
 * joins gets a slot in textures_, and the slot's index is written into its texture coordinates and
 * also decides which shader property the texture is bound to. Slots therefore keep their place
 * until OnDisable empties them. A widget has to be attached before its geometry is written.
 */
#include "ui/panel/UIMergerDrawCall.h"

#include "engine/log/Log.h"
#include "ui/base/UIConfig.h"
#include "ui/draw/MaterialPools.h"
#include "ui/draw/UIDefaultAssets.h"
#include "ui/panel/UIPanel.h"
#include "ui/widget/UIWidget.h"

namespace ui {
namespace {

using engine::Material;
using engine::PropertyId;

// Both name tables in ApplyPropertyBlock have to grow with this number, or the added slots have no
// property to bind to.
constexpr int kMostTextures = 8;

/// Widgets of all shaders with the same merger may lie in one draw call.
struct Row {
    const char *source, *merger;
};
constexpr Row kFirstFamily[] = {
    {"Unlit/Transparent Colored", "Hidden/Merger/Transparent Colored"},
    {"GUI/Text Shader", "Hidden/Merger/Transparent Colored"},
    {"Unlit/Premultiplied Colored", "Hidden/Merger/Premultiplied Colored"},
    {"Unlit/Transparent Packed", "Hidden/Merger/Transparent Packed"},
    {"Unlit/Transparent Colored Add", "Hidden/Merger/Transparent Colored Add"},
};
// Text has the same source name in both families, so it joins the ordinary transparent widgets of
// whichever family is in use.
constexpr Row kSecondFamily[] = {
    {"Unlit/T2/Transparent Colored_T2", "Hidden/Merger/Transparent ColoredT2"},
    {"GUI/Text Shader", "Hidden/Merger/Transparent ColoredT2"},
    {"Unlit/T2/Premultiplied Colored_T2", "Hidden/Merger/Premultiplied ColoredT2"},
    {"Unlit/T2/Transparent Packed_T2", "Hidden/Merger/Transparent PackedT2"},
    {"Unlit/T2/Transparent Colored Add_T2", "Hidden/Merger/Transparent Colored AddT2"},
};

/// Empty for a widget that has to be drawn on its own.
std::string_view FindMerger(const UIWidget& widget, const UIDrawCall::Look& look) {
    if (!look.texture || !widget.CanMerge()) return {};
    // The look's own shader goes before that of its material; the default shader steps in when
    // neither gives one.
    const engine::Shader* shader = look.shader ? look.shader : look.material ? look.material->GetShader() : nullptr;
    if (!shader) shader = UIDefaultAssets::DefaultShader();
    if (!shader) return {};
    // Names must match exactly and only within the family in use: "Unlit/Premultiplied Colored"
    // finds nothing while the second family is chosen, so such a widget is drawn alone.
    for (const Row& row : UIConfig::s_bPanelFlag ? kFirstFamily : kSecondFamily)
        if (shader->name == row.source) return row.merger;
    return {};
}

}  // namespace

ENGINE_DEFINE(UIMergerDrawCall, UIDrawCall, "Tessark.CommonSystem.UICommon.Internal.UIMergerDrawCall") {}

UIDrawCall* UIMergerDrawCall::Create(UIPanel& panel, UIWidget& widget, const Look& look) {
    std::string_view merger = FindMerger(widget, look);
    if (merger.empty() || panel.clipping() == ClipMode::eTextureMask) return UIDrawCall::Create(panel, widget, look);
    // Tested before a draw call is acquired, so a broken widget doesn't use one up.
    if (!IsSound(widget)) return nullptr;
    auto* made = static_cast<UIMergerDrawCall*>(Acquire(engine::TypeOf<UIMergerDrawCall>(), "mer_", panel, look));
    made->isRectRender = widget.isRectRender;
    // Has to be set before the widget is appended, because Takes compares the widget's merger with
    // it.
    made->merger_ = merger;
    made->TryAppendWidget(widget, look);
    return made;
}

void UIMergerDrawCall::OnDisable() {
    UIDrawCall::OnDisable();
    // Used again, the draw call starts with slot 0 and the whole vertex budget.
    textures_.clear();
    vertexCount_ = 0;
}

int UIMergerDrawCall::FindSlot(const engine::Texture* texture) const {
    for (std::size_t i = 0; i < textures_.size(); ++i)
        if (textures_[i].texture.Get() == texture) return static_cast<int>(i);
    return -1;
}

// The sum has to stay below the limit: 64990 vertices and 4 more are taken, 64996 and 4 more are
// not. Once eight slots are filled, only widgets whose texture already has one get in.
bool UIMergerDrawCall::Takes(const UIWidget& widget, const Look& look) const {
    return vertexCount_ + widget.geometry.verts.size() < MaxVertexCount && FindMerger(widget, look) == merger_ &&
           (textures_.size() < kMostTextures || FindSlot(look.texture) >= 0);
}

bool UIMergerDrawCall::IsCompatible(const UIWidget& widget) const {
    // Quads and loose triangles number their vertices differently, so one mesh can't hold both.
    return widget.isRectRender == isRectRender &&
           Takes(widget, {widget.material(), widget.mainTexture(), widget.alphaTexture(), widget.shader()});
}

bool UIMergerDrawCall::TryAttachWidget(UIWidget& widget, const Look& look) {
    if (!Takes(widget, look)) return false;
    // Written only after Takes has agreed, so a refused widget keeps the index it had.
    widget.mMergerIndex = FindSlot(look.texture);
    if (widget.mMergerIndex < 0) {
        widget.mMergerIndex = static_cast<int>(textures_.size());
        textures_.push_back({look.texture, look.alphaTexture});
        // A new texture has to be bound at once; one that already has a slot needs no change to
        // the block.
        ApplyPropertyBlock();
    }
    vertexCount_ += widget.geometry.verts.size();
    return true;
}

bool UIMergerDrawCall::TryAppendWidget(UIWidget& widget, const Look& look) {
    if (!TryAttachWidget(widget, look)) return false;
    WriteWidgetGeometry(widget);
    return true;
}

/// The texture's place is written into u and the kind of texture into v.
void UIMergerDrawCall::WriteWidgetGeometry(UIWidget& widget) {
    // Reset first, so that a widget left out below doesn't keep its place from an earlier fill.
    widget.firstVertex = -1;
    if (widget.mMergerIndex < 0 || widget.mMergerIndex >= static_cast<int>(textures_.size()) || !IsSound(widget))
        return;
    // Slots lie two apart, so that a u of exactly 1 doesn't run into the next one. Text in slot 3
    // gets the offset 6 in u and 2 in v.
    engine::Vector4 offset{2.0f * static_cast<float>(widget.mMergerIndex), widget.ShowsGlyphs() ? 2.0f : 0, 0, 0};
    widget.AppendToBuffersWithUVOffset({verts, uvs, cols}, offset);
}

bool UIMergerDrawCall::ForgetLostTextures() {
    bool isLost = false;
    for (Slot& slot : textures_) {
        // A slot that was never set, or was already cleared by an earlier call, is not reported as
        // lost.
        if (slot.texture || !slot.texture.WasSet()) continue;
        // The slot is emptied but not removed, since removing it would shift the indices that
        // other widgets hold.
        slot.texture = nullptr;
        isLost = true;
    }
    if (isLost) ApplyPropertyBlock();
    return isLost;
}

void UIMergerDrawCall::ApplyPropertyBlock() {
    static const PropertyId kTextures[kMostTextures] = {"_MainTex",  "_Texture2", "_Texture3", "_Texture4",
                                                        "_Texture5", "_Texture6", "_Texture7", "_Texture8"};
    static const PropertyId kAlphas[kMostTextures] = {"_MainTex_Alpha", "_TextureAlpha2", "_TextureAlpha3",
                                                      "_TextureAlpha4", "_TextureAlpha5", "_TextureAlpha6",
                                                      "_TextureAlpha7", "_TextureAlpha8"};
    block_.Clear();
    // The index here is the one written into u: slot 0 goes to _MainTex and slot 3 to _Texture4.
    // An empty slot is skipped without moving those after it.
    for (std::size_t i = 0; i < textures_.size(); ++i) {
        if (textures_[i].texture) block_.SetTexture(kTextures[i], textures_[i].texture);
        if (textures_[i].alphaTexture) block_.SetTexture(kAlphas[i], textures_[i].alphaTexture);
    }
    ShowPropertyBlock();
}

Material* UIMergerDrawCall::CreateMaterial() {
    Material* material = MergerMaterialPool::TakeMaterial(merger_);
    if (!material) {
        engine::Shader* shader = UIDefaultAssets::FindShader(merger_);
        if (!shader) {
            engine::Log::Error("Unknow UI Merger Shader:   " + merger_);
            return nullptr;
        }
        return engine::Create<Material>(shader);
    }
    // A material from the pool may still carry the clipping of the panel that used it before.
    for (int i = 0; i < 3; ++i) {
        material->SetVector(ClipRange[i], {});
        material->SetVector(ClipArgs[i], {1, 1, 0, 0});
    }
    return material;
}

bool UIMergerDrawCall::ReturnMaterial(Material& material) {
    return MergerMaterialPool::ReturnMaterial(&material);
}

}  // namespace ui
