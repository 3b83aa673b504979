#pragma once

#include <array>

#include "engine/particles/ParticleSystem.h"
#include "engine/scene/Node.h"
#include "resource/items/LoadedAsset.h"
#include "scene/environment/EnvironmentData.h"

namespace scene {

/// The four places around the camera that its weather stands at, see WorldGridController.
struct WeatherSlots {
    static constexpr std::size_t kCount = 4;
    std::array<engine::Vector3, kCount> positions;
    std::array<bool, kCount> areNew{};  ///< in this frame: they have gone elsewhere
};

/// One effect of the world's weather, as a copy at each of the four places.
///
/// It begins with no particles and has all of them at the end of the transition. One that another replaces stays as it
/// is until then. A stopped one can't be seen any more, but still comes back as it was.
class WorldEffectBundle {
public:
    void SetRecord(const WorldWeatherRecord& record);
    void Stop();
    void SetProgress(float part);
    /// Each frame. Copies that have just been loaded take their places too.
    void Update(const WeatherSlots& slots, bool hasMoved);

private:
    void Scatter(engine::Vector2& aside) const;

    static constexpr int kNone = -1;

    struct Copies {
        int effect = kNone;  ///< the resource; kNone also for one that has been replaced
        std::array<resource::LoadedAsset<engine::Node>, WeatherSlots::kCount> nodes;
        std::array<engine::Handle<engine::ParticleSystem>, WeatherSlots::kCount> particles;
        bool areMade = false;
        float rate = 0;

        void Load(int id);
        void Make(engine::Vector3 rotation);
        void SetActive(bool isActive);
        void SetRate(float particlesPerSecond);
    };

    Copies shown_, last_;
    bool arePlaced_ = false;  ///< those that are shown, since they have come or come back
    engine::Vector3 rotation_;
    float startRate_ = 0, targetRate_ = 0, stoppedRate_ = 0;
    float range_ = 0;  ///< how far copies stand off their places
    bool scatters_ = false;
    float height_ = 0;
    std::array<engine::Vector2, WeatherSlots::kCount> aside_;  ///< of each place, along the map
};

}  // namespace scene
