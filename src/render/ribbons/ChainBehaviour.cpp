/*
 * Draws a beam as child nodes that share one unit strip and differ in their material. OnEnable
 * makes the missing children and restarts the clock; LateUpdate then scales, places and turns the
 * parent, and the children follow it. Both end points are read anew each frame. The layer and the
 * camera are looked up again when the node changes its layer or the camera is gone.
 */
#include "render/ribbons/ChainBehaviour.h"

#include <algorithm>

#include "core/config/GameConfig.h"
#include "core/enums/ObjectTypes.h"
#include "engine/graphics/Mesh.h"
#include "engine/objects/Kinds.h"
#include "engine/render/MeshRenderer.h"
#include "engine/scene/Node.h"
#include "engine/scene/Time.h"
#include "render/camera/RenderSystemManager.h"

namespace render {
namespace {

using engine::Node;
using engine::Vector3;

/// One unit wide along y and one long along z, for all chains.
engine::Mesh* SharedStrip() {
    static engine::Handle<engine::Mesh> strip;
    if (!strip) {
        const Vector3 vertices[] = {{0, -0.5f, 0}, {0, 0.5f, 0}, {0, -0.5f, 1}, {0, 0.5f, 1}};
        const engine::Vector2 uvs[] = {{0, 1}, {0, 0}, {1, 1}, {1, 0}};
        const int triangles[] = {0, 1, 2, 1, 3, 2};
        strip = engine::Create<engine::Mesh>();
        strip->SetVertices(vertices);
        strip->SetUV(0, uvs);
        strip->SetTriangles(triangles);
    }
    return strip.Get();
}

}  // namespace

ENGINE_DEFINE(ChainBehaviour, LinkBehaviourBase, "Tessark.CommonSystem.Proxy.Component.ChainBehaviour") {
    type.Stored("mSubChainNum", &ChainBehaviour::mSubChainNum)
        .Stored("mWidth", &ChainBehaviour::mWidth)
        .Stored("mLinkTime", &ChainBehaviour::mLinkTime)
        .Stored("mMaterial", &ChainBehaviour::mMaterial)
        .Stored("subChains", &ChainBehaviour::subChains_);  // copies of a running chain come with theirs
}

int ChainBehaviour::GetTypeCode() const {
    return static_cast<int>(core::ExtBehaviourType::eChainBehaviour);
}

// The target's list only grows: the layers in use are copied over its first places, and what lies
// beyond them stays. A target of another class makes the cast throw.
void ChainBehaviour::CloneTo(QelmarBehaviour* target) const {
    auto& chain = dynamic_cast<ChainBehaviour&>(*target);
    chain.mWidth = mWidth;
    chain.mLinkTime = mLinkTime;
    chain.mSubChainNum = mSubChainNum;
    chain.mMaterial.resize(std::max(chain.mMaterial.size(), mMaterial.size()));
    std::copy_n(mMaterial.begin(), LayerCount(), chain.mMaterial.begin());
    LinkBehaviourBase::CloneTo(target);
}

// Counts on from the children that are there, so enabling again makes none twice. The first empty
// material ends the row: of a first, a missing and a third, only the first is drawn.
void ChainBehaviour::Init() {
    while (subChains_.size() < LayerCount() && mMaterial[subChains_.size()])
        subChains_.push_back(CreateSubChain(*mMaterial[subChains_.size()]));
    FollowLayer();
}

std::size_t ChainBehaviour::LayerCount() const {
    return std::min(static_cast<std::size_t>(std::max(mSubChainNum, 0)), mMaterial.size());
}

Node* ChainBehaviour::CreateSubChain(engine::Material& material) const {
    Node* node = engine::Create<Node>("subChain");
    node->SetActive(isObjectShown_);
    node->GetTransform().SetParent(&GetTransform(), false);
    node->AddComponent<engine::MeshFilter>()->SetSharedMesh(SharedStrip());
    node->AddComponent<engine::MeshRenderer>()->SetSharedMaterial(&material);
    return node;
}

void ChainBehaviour::SetObjectShown(bool shown) {
    isObjectShown_ = shown;
    for (const engine::Handle<Node>& subChain : subChains_)
        if (subChain) subChain->SetActive(shown);
}

void ChainBehaviour::FollowLayer() {
    layer_ = GetNode().layer;
    for (const engine::Handle<Node>& subChain : subChains_)
        if (subChain) subChain->layer = layer_;
    const RenderSystemManager* system = RenderSystemManager::Instance;
    if (system) camera_ = system->GetWorldCamera(core::LayerIdUtil::ToWorld(layer_));
    if (!camera_) camera_ = engine::Camera::Main();
}

void ChainBehaviour::OnEnable() {
    Init();
    elapsed_ = 0;
}

void ChainBehaviour::LateUpdate() {
    elapsed_ += engine::Time::DeltaTime();
    UpdateChain();
}

void ChainBehaviour::UpdateChain() {
    const Vector3 way = destPos - srcPos;
    const float length = way.Magnitude();
    // Points that meet give no direction to turn to, so the beam keeps its last place and size.
    if (length < 0.0001f) return;
    engine::Transform& transform = GetTransform();
    // A way of 6 with 0.1 of 0.3 seconds gone gives a length of 2. A link time of 0 goes straight
    // to the full length, without a division.
    transform.SetLocalScale({1, mWidth, elapsed_ < mLinkTime ? length * elapsed_ / mLinkTime : length});
    transform.SetPosition(srcPos);
    if (!camera_ || layer_ != GetNode().layer) FollowLayer();
    const Vector3 toCamera = camera_ ? (camera_->GetTransform().Position() - srcPos).Normalized() : Vector3{};
    // The strip's width lies along y, so an up at right angles to both beam and view turns its
    // flat side to the camera.
    transform.LookAt(destPos, camera_ ? Cross(toCamera, way) : engine::kUp);
}

}  // namespace render
