#pragma once

#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/maths/Vector.h"

namespace engine {
class Type;
}

/// What tools that make a game's content need of the client.
namespace tools {

/// Where the pictures and materials lie that stand in for missing ones. Empty for an unknown name.
std::string GetDefaultAssetFolder(std::string_view name);
/// Below the application's data, or relative to it.
std::string GetDefaultAssetPath(std::string_view name, bool relative);

/// A piece of a text that a template names: "{-hour-}:{-minute-}" has two.
struct TemplateSlot {
    std::string Name;
    std::optional<std::string> Value;

    std::string ToString() const { return "<" + Name + ", " + Value.value_or("") + ">"; }
};
/// None where the input doesn't look like the template. Text has to stand before each slot.
std::optional<std::vector<TemplateSlot>> ParseTemplate(std::string_view form, std::string_view input);

/// Reads animation events in place of those in use. A missing file changes nothing. Throws engine::Error for a broken
/// one.
void LoadAnimationEventFile(const std::string& path);

/// The effects of a camera that tools offer, by the numbers in their files.
const std::map<int, const engine::Type*>& PostEffectKinds();

/// The names of a game's sounds by numbers, which are never used twice.
class SoundNameTable {
public:
    /// Fills an empty map, once the sounds are there.
    void Load(std::map<int, std::string>& names);

private:
    static inline int s_lastKey = 0;
    std::optional<std::map<int, std::string>> names_;
};

struct LegionRoutePoint {
    float x = 0, y = 0;
};
struct LegionRoute {
    int from = 0, to = 0;
    std::vector<LegionRoutePoint> points;
};

/// A line of a list of samples.
struct EditorSampleRecord {
    int id = 0;
    std::string name;
    int numbers[3] = {};
    int type = 0;
    std::string res;
    int x = 0, y = 0;
    std::vector<int> list;  ///< such as "[1,2]"
    std::string rest;

    /// Of eleven texts. Throws engine::ArgumentError where there are fewer, or no number where one belongs.
    void Parse(const std::vector<std::string>& fields);
};

}  // namespace tools
