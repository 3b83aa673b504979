/*
 * Shows a character's five pieces as one merged node and falls back to the pieces whenever that
 * node is out of date. The first Request sends all pieces with the bones, later ones only what has
 * changed; handle_ tells which, being 0 until a full request has gone out. OnMergeDone puts the
 * merged node in and hides the pieces, DestroyMerged does the reverse. Flashes are redirected
 * along with each switch, while the merged node still exists.
 */
#include "object/merge/MergeEquipManagerFeature.h"

#include <algorithm>
#include <utility>

#include "engine/render/MeshRenderer.h"
#include "engine/scene/Node.h"
#include "object/merge/EquipmentCombineManager.h"
#include "object/outfit/EquipFlashFeature.h"
#include "render/option/GameObjectOption.h"

namespace object {

ENGINE_DEFINE(MergeEquipManagerFeature, EquipManagerFeature,
              "Tessark.ObjectSystem.CoreObject.Features.MergeEquipManagerFeature") {}

namespace {

constexpr const char* kOptionName = "merge_child_name";

EquipmentCombineManager* Merger() {
    return EquipmentCombineManager::Instance;
}

/// Their bodies take more of the common picture.
bool IsSpecialModel(const std::string& name) {
    return name.starts_with("pre_ac") || name.starts_with("pre_mf");
}

}  // namespace

// ---- Asking for a merge ----

void MergeEquipManagerFeature::OnCreated() {
    EquipManagerFeature::OnCreated();
    // Skipped when a request has already gone out; with a handle_ of 0 the empty list doesn't
    // matter, as all pieces are sent.
    if (handle_ == 0) Request({});
}

void MergeEquipManagerFeature::OnPartsChanged(const std::vector<Part>& parts) {
    if (merged_) {
        // The flashes go back first, since their places are found by the merged node. The pieces
        // are then visible until the new merge is done.
        MoveFlashes(false);
        displayObject()->ChangeParts([this] { DestroyMerged(); });
    }
    Request(parts);
}

void MergeEquipManagerFeature::Request(const std::vector<Part>& parts) {
    const CombineResultHandler onDone(this, &MergeEquipManagerFeature::OnMergeDone);
    if (!Merger()) return;
    const int first = core::ModelPartUtil::GetFirstModPart();
    if (handle_ != 0) {
        std::map<int, engine::Handle<engine::Node>> pieces;
        // The merger counts places from 0: if the first part were 1, part 3 would be place 2.
        for (Part part : parts) pieces[static_cast<int>(part) - first] = GetPartObject(part);
        return Merger()->RequestPartReplace(handle_, pieces, onDone);
    }
    // While clothes are on their way it waits for them: they bring a request of their own.
    EquipmentCombineManager::Request request{.parts = {}, .bones = Bones(), .longDelay = !TryFinishLoading()};
    for (int i = 0; i < EquipMerger::kPartCount; ++i) {
        engine::Node* piece = GetPartObject(static_cast<Part>(first + i));
        // handle_ is still 0 here, so the next change of parts tries a full request again.
        if (!piece) return;  // such a model isn't made of pieces
        request.parts[static_cast<std::size_t>(i)] = piece;
    }
    if (IsSpecialModel(Handle()->GetNode()->name)) request.layout = EquipMerger::eAlternate;
    handle_ = Handle()->GetId();
    Merger()->RequestCombine(handle_, std::move(request), onDone);
}

// Releasing the task keeps a merge under way from calling OnMergeDone. With handle_ back at 0, the
// next request is a full one, with the bones and layout of the model at that time.
void MergeEquipManagerFeature::Leave() {
    if (const std::uint32_t handle = std::exchange(handle_, 0); handle != 0 && Merger()) Merger()->ReleaseTask(handle);
}

// ---- Showing it ----

void MergeEquipManagerFeature::OnMergeDone(engine::Node* merged) {
    // The pieces were never hidden for this merge, so a failed one leaves the character as it was.
    if (!merged || !IsInited()) return engine::Destroy(merged);
    displayObject()->ChangeParts([&] {
        // Must come first: for an earlier merged node it clears the flag, removes the option's
        // record of the same name and shows the pieces, all of which the steps below set anew.
        DestroyMerged();
        merged_ = merged;
        Handle()->GetInfo()->m_bMergedEquip = true;
        SceneObjectUtil::SetLayerRecursive(*merged, Handle()->GetNode()->layer);
        SceneObjectUtil::ParentNode(*Handle()->GetNode(), *merged, false);
        render::GameObjectOption& option = *Handle()->GetOption();
        render::GameObjectOptionNode& record = option.AddNode(kOptionName);
        record.AddPart(*merged->GetComponent<engine::Renderer>());
        // The pieces may have had the colour of a moment, or have faded.
        record.savedColor = option._op->savedColor;
        record.savedRenderQueue = option._op->savedRenderQueue;
        option.ApplyVisibility();
        // Last, because DestroyMerged may have shown them.
        ShowParts(false);
    });
    // Needs merged_, which is set just above.
    MoveFlashes(true);
}

void MergeEquipManagerFeature::MoveFlashes(bool toMerged) {
    auto* flash = displayObject()->Get<EquipFlashFeature>();
    for (int i = 0; flash && i < EquipMerger::kPartCount; ++i) {
        // On the merged node a flash is told apart by the number of its piece: that of piece 2
        // moves to number 2 of the common node.
        const EquipFlashFeature::Place merged{merged_.Get(), i};
        const EquipFlashFeature::Place piece{
            GetPartObject(static_cast<Part>(core::ModelPartUtil::GetFirstModPart() + i))};
        toMerged ? flash->Redirect(piece, merged) : flash->Redirect(merged, piece);
    }
}

void MergeEquipManagerFeature::ShowParts(bool show) {
    for (const engine::Handle<engine::Node>& piece : PartNodes())
        if (piece) piece->SetActive(show);
}

void MergeEquipManagerFeature::DestroyMerged() {
    // The exchange below empties merged_, so a second call ends here and doesn't show the pieces
    // again.
    if (!merged_.WasSet()) return;
    if (Handle()) Handle()->GetInfo()->m_bMergedEquip = false;
    // The record refers to the merged node's renderer, so it goes before the node does. Handle()
    // may already be null at this point.
    if (render::GameObjectOption* option = Handle() ? Handle()->GetOption() : nullptr) option->RemoveNode(kOptionName);
    engine::DestroyImmediate(std::exchange(merged_, {}));
    ShowParts(true);
}

// ---- Its end ----

void MergeEquipManagerFeature::OnDisplayChanged(int displayId) {
    Leave();
    DestroyMerged();
    EquipManagerFeature::OnDisplayChanged(displayId);
}
// Gives up the request only; the merged node isn't destroyed here.
void MergeEquipManagerFeature::Deactivate() {
    Leave();
    EquipManagerFeature::Deactivate();
}
void MergeEquipManagerFeature::Destroy() {
    Leave();
    DestroyMerged();
    EquipManagerFeature::Destroy();
}

}  // namespace object
