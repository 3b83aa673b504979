#pragma once

#include <array>
#include <memory>
#include <span>
#include <string>
#include <vector>

#include "core/enums/ModelParts.h"
#include "engine/graphics/Material.h"
#include "engine/scene/Node.h"
#include "object/quads/CombineRecord.h"
#include "render/graph/MeshWrapper.h"

namespace object {

/// A node that shows many quads in one draw call. Its mesh never changes: the shader places each quad by lists that the
/// material has.
///
/// It owns node and material. Main thread only.
class CombineRenderer {
public:
    CombineRenderer(const CombineRenderer&) = delete;
    virtual ~CombineRenderer();

    void SetVisible(bool visible);
    /// Those of higher orders are drawn later.
    void SetSortingOrder(int order);
    engine::Node* GetNode() const { return node_.Get(); }

protected:
    explicit CombineRenderer(const std::string& nodeName);
    /// With the shader of that number in the table of shaders.
    void Build(std::unique_ptr<render::MeshWrapper> mesh, int shaderId, engine::Handle<engine::Texture> texture);
    /// Null until it is built, and when somebody has ended it.
    engine::Material* Material() const { return material_.Get(); }
    /// What lies on the screen goes with the player's own figure, so that it is drawn together with that.
    void FollowPlayer();

private:
    std::unique_ptr<render::MeshWrapper> mesh_;
    engine::Handle<engine::Node> node_;
    engine::Handle<engine::Material> material_;
};

/// For meshes that take whole records and need no lists. None here is one.
class CombineQuadMeshBase : public render::MeshWrapper {
public:
    virtual void Build(int quads) = 0;
    virtual void Fill(std::span<CombineRecord* const> records) = 0;
    virtual void SetPosOffset(int /*quad*/, engine::Vector4) {}
    virtual void SetUVOffset(int /*quad*/, engine::Vector4) {}
    virtual void SetColor(int /*quad*/, engine::Vector4) {}
    virtual const std::vector<engine::Vector4>* GetPosOffsets() const { return nullptr; }
    virtual const std::vector<engine::Vector4>* GetUVOffsets() const { return nullptr; }
    virtual const std::vector<engine::Vector4>* GetColors() const { return nullptr; }
};

/// Pictures on the screen, all of one texture: 80 that can be clear and coloured, or 120 solid ones.
///
/// Places are corner, width and height on the screen, which reaches from -1 to 1, with y growing downwards. Parts of
/// the texture are seen from its upper left corner.
class UICombineSprite : public CombineRenderer {
public:
    /// eCT_ImageTrans or eCT_ImageUnTrans. Texture and split alpha are the material's.
    UICombineSprite(core::CombineType type, const engine::Material& look);

    bool IsFull() const { return count_ == mesh_->QuadCount(); }
    void Add(engine::Vector4 place, engine::Vector4 uv, engine::Vector4 color);
    void Clear() { count_ = 0; }
    /// What was added since Clear.
    void Show();

private:
    render::ScreenCombineQuad* mesh_;
    bool isColored_;
    int count_ = 0, shown_ = 0;
};

/// 48 letters on the screen, all of one texture.
class UICombineWord : public CombineRenderer {
public:
    static constexpr int kLetters = 48;
    /// Place on the screen and in the texture, beginning on top at the left, against the clock.
    using Corners = std::array<engine::Vector4, 4>;

    explicit UICombineWord(engine::Texture& texture);

    bool IsFull() const { return colors_.size() == kLetters; }
    void Add(const Corners& corners, engine::Vector4 color);
    void Clear();
    void Show();

private:
    std::vector<engine::Vector4> corners_, colors_;
    static inline int s_nextOrder = 10000;  ///< each is drawn over those that were made before it
};

/// As many sheets of one kind as a frame needs:
///
///     sheets.Begin();
///     sheets.Next([&] { return std::make_unique<UICombineWord>(texture); }).Add(...);    // for each
///     sheets.Show();
template <class Sheet>
class CombineSheets {
public:
    void Begin() {
        used_ = 0;
        for (const auto& sheet : sheets_) sheet->Clear();
    }
    /// One that has room.
    template <class Make>
    Sheet& Next(Make&& make) {
        if (used_ == 0 || sheets_[used_ - 1]->IsFull()) {
            if (used_ == sheets_.size()) sheets_.push_back(make());
            ++used_;
        }
        return *sheets_[used_ - 1];
    }
    void Show() {
        for (std::size_t i = 0; i < sheets_.size(); ++i) {
            sheets_[i]->SetVisible(i < used_);
            if (i < used_) sheets_[i]->Show();
        }
        Trim();
    }
    std::size_t Used() const { return used_; }
    std::size_t Count() const { return sheets_.size(); }
    void Drop() { sheets_.clear(), used_ = 0; }

private:
    /// Now and then those go that nobody has needed for a while.
    void Trim() {
        constexpr int kFrames = 500;
        most_ = std::max(most_, used_);
        if (++frames_ < kFrames) return;
        sheets_.resize(most_);
        most_ = 0;
        frames_ = 0;
    }

    std::vector<std::unique_ptr<Sheet>> sheets_;
    std::size_t used_ = 0, most_ = 0;
    int frames_ = 0;
};

/// The round shadows of up to 100 figures. They lie on the ground of the true world, at its height in the middle.
class BottomShadowObject : public CombineRenderer {
public:
    static constexpr int kShadows = 100;
    explicit BottomShadowObject(engine::Handle<engine::Texture> texture);
    /// Their places are x, z and size. Nothing is seen while no scene has heights, unless the game wants shadows
    /// always.
    void Show(std::span<CombineRecord* const> shadows);

private:
    render::ScreenCombineQuad* mesh_;
};

}  // namespace object
