#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "engine/maths/Geometry.h"
#include "engine/maths/Vector.h"

namespace core {
class QelmarStream;
}

namespace scene {

/// Files store the numbers. There are records of the kinds 2, 3 and 5 alone.
enum class EnvironmentKind : int {
    eUndefine = 0,
    eTime = 1,
    eWorldWeather = 2,
    eScreenWeather = 3,
    eAthmosphereFog = 4,
    eCamera = 5,
};

/// What the texture of a screen weather does.
enum class EnvironmentAnimType : int { eNone = 1, eScroll = 2, eUVAnimate = 3 };

/// One thing that the weather of a place can be made of. The place names it.
class EnvironmentRecord {
public:
    virtual ~EnvironmentRecord() = default;
    virtual EnvironmentKind EnvironmentType() const = 0;
    /// Reads or writes all but the kind.
    virtual void Transfer(core::QelmarStream& stream) = 0;

    /// None for a kind without records.
    static std::shared_ptr<EnvironmentRecord> Create(EnvironmentKind kind);

    /// Seconds until it is all there.
    static constexpr float kTransitionTime = 2;
    std::string Name;
};

/// Particles around the camera, such as rain.
struct WorldWeatherRecord : EnvironmentRecord {
    std::string effectName;
    int effectId = -1;
    float emissionRate = 0;  ///< particles a second in each of four copies, 0 to 110
    float height = 0;        ///< above the camera
    bool scatter = false;    ///< copies stand anywhere in their cells, but for a margin
    engine::Vector3 rotation;
    float margin = 0;

    EnvironmentKind EnvironmentType() const override { return EnvironmentKind::eWorldWeather; }
    void Transfer(core::QelmarStream& stream) override;
};

/// A texture over the whole picture, such as drops that run down.
struct ScreenWeatherRecord : EnvironmentRecord {
    std::string textureName;
    int textureId = -1;
    EnvironmentAnimType animation = EnvironmentAnimType::eNone;
    bool scrolls = false;
    engine::Vector2 scrollSpeed;  ///< textures a second
    float frameInterval = 0;      ///< seconds
    engine::Vector4 frameGrid;    ///< columns, rows, and the parts of the texture that each takes
    engine::Vector4 placement;    ///< see ScreenEffectBundle

    EnvironmentKind EnvironmentType() const override { return EnvironmentKind::eScreenWeather; }
    void Transfer(core::QelmarStream& stream) override;
};

/// How the camera looks at what it follows. The names are those of core::ScreenConfig.
struct CameraEnvironmentRecord : EnvironmentRecord {
    float angle = 45, rotation = -45;  ///< degrees
    float distance = 9;

    EnvironmentKind EnvironmentType() const override { return EnvironmentKind::eCamera; }
    void Transfer(core::QelmarStream& stream) override;
};

/// Where on a map which records hold.
struct EnvironmentAreaMap {
    struct Area {
        engine::Rect place;  ///< x and z; y on flat maps
        std::vector<std::string> names;
    };
    std::vector<std::string> defaultNames;  ///< outside all areas
    std::vector<Area> areas;

    static constexpr int kNoArea = -1;
    /// The first one that the place is in.
    int FindArea(engine::Vector2 place) const;
    const std::vector<std::string>& GetNames(int area) const;
    void Transfer(core::QelmarStream& stream);
};

/// The game's weather, as one file has it.
struct EnvironmentData {
    std::map<std::string, std::shared_ptr<EnvironmentRecord>> records;
    std::map<std::string, EnvironmentAreaMap> areaMaps;  ///< by the names that the table of maps gives

    /// Throws engine::DataError for a broken file. What was read before stays.
    void Transfer(core::QelmarStream& stream);
};

}  // namespace scene
