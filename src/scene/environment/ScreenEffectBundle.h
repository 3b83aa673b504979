#pragma once

#include <array>

#include "engine/graphics/Material.h"
#include "engine/graphics/Texture.h"
#include "engine/scene/Node.h"
#include "render/graph/MeshWrapper.h"
#include "resource/items/LoadedAsset.h"
#include "scene/environment/EnvironmentData.h"

namespace scene {

/// One texture over the picture. The next one fades in while it fades out.
///
/// The record's placement is its middle (x, y) and half its size (z, w), where the picture goes from -1 to 1 and is 1.5
/// wide: (0, 0, 1.5, 1) covers it. The width of a frame out of a sheet counts in widths that keep the frame's form, and
/// without a placement it stands in the middle, as high as the picture.
class ScreenEffectBundle {
public:
    /// Those with a higher number stand in front.
    ScreenEffectBundle(engine::Transform& root, int number);

    /// A texture that is here already goes on as it is. It can't change from scrolling to frames, or back.
    void Play(const ScreenWeatherRecord& record, double startTime);
    /// It fades out with the next transition.
    void Stop();
    void SetProgress(float part);
    void Update(double time, float deltaTime);

private:
    using Animation = EnvironmentAnimType;
    static constexpr int kNone = -1;

    /// A quad, which is seen while it has a texture.
    class Pane {
    public:
        ~Pane();
        void Create(engine::Transform& root, int number, int order);
        void Show(const ScreenWeatherRecord& record, double startTime);
        /// Speed or frames of a texture that stays.
        void Take(const ScreenWeatherRecord& record, double startTime);
        void Release();
        void SetAlpha(float value);
        void Update(double time, float deltaTime);

        int textureId = kNone;
        Animation animation = Animation::eNone;
        bool isMoving = false;
        float alpha = 0, startAlpha = 0;

    private:
        void NextFrame();

        render::ScreenQuad quad_;
        engine::Handle<engine::Material> material_;
        engine::Handle<engine::Node> node_;
        resource::LoadedAsset<engine::Texture> texture_;
        bool isSeen_ = false;

        engine::Vector2 speed_, offset_;
        engine::Vector4 grid_;
        float column_ = 0, row_ = 0;
        float interval_ = 0;
        double lastFrame_ = 0;
    };
    void SwapPanes() { std::swap(incoming_, outgoing_); }

    std::array<Pane, 2> panes_;
    Pane *incoming_ = &panes_[1], *outgoing_ = &panes_[0];
};

}  // namespace scene
