#pragma once

#include <memory>
#include <string>
#include <vector>

#include "resource/items/ResourceRef.h"

namespace core {
class PreloadTask;
}
namespace resource {
class ResPreloader;
}  // namespace resource

namespace bridge {

struct StartLoad {
    const char* name;
    int resource, level;
    bool skip = false;       ///< whoever needs it loads it, unless it first comes with an update
    bool isRelease = false;  ///< not in development runs
    bool isBeside = false;   ///< the start doesn't wait for it, and goes on without it
};

/// What the engine loads before it has started: the table of resources, and then what everything else needs.
/// The resources stay loaded as long as this lives.
class StartLoads {
public:
    StartLoads();

    void BeginResInfo();
    void BeginResources();
    /// Each frame. True once all that was begun is there.
    bool Update();
    /// The name of a resource that can't be loaded, so that Update will never be true. Empty while all goes well.
    std::string FindBroken() const;
    /// The pack with the game's tables: 1 when it is there, also in a game without tables, 0 when it can't be had.
    void LoadTables(engine::Delegate<void(int result)> onResult);
    /// Has the loaded fonts draw the characters that their configurations name.
    static void PrepareFonts();

    static inline StartLoad s_loads[] = {
        {"LoadAnimationEvent", 3, 1},
        {"LoadElement", 6, 1},
        {"loadTerrainElement", 17, 1, true},
        {"LoadConcomitant", 13, 1, false, false, true},
        {"LoadSoundConfig", 16, 1, false, true},
        {"LoadEnvironment", 70, 1, true},
        {"LoadFloatString", 34, 2},
    };
    /// Fonts belong to the languages.
    static inline bool s_skipLanguages = false;

private:
    void Await(const std::string& name, int resource, int level);
    void AddLanguage();
    void AddFonts(const std::string& name, int firstId);

    std::shared_ptr<resource::ResPreloader> preloader_;
    std::vector<int> awaited_;  ///< ids
    resource::ResourceRef tables_;
    std::vector<std::shared_ptr<core::PreloadTask>> beside_;
};

}  // namespace bridge
