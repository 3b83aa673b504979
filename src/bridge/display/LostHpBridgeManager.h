#pragma once

#include <memory>
#include <string>

#include "engine/objects/Value.h"

namespace ui {
class UIAtlas;
}

namespace bridge {

/// Gives the numbers that float over figures their pictures: those of the template "pre_fightword", once, when the
/// scripts ask for it. Main thread only.
class LostHpBridgeManager {
public:
    /// Made when somebody first asks for it. Scripts can replace it.
    static inline std::shared_ptr<LostHpBridgeManager> _instance;
    static std::shared_ptr<LostHpBridgeManager> Ins();

    /// The callback comes when numbers can float. False for all calls but the first, unless that one's load has failed.
    static bool SetFlowEffect(int callback);

    /// The number of a picture by its name: "pre_fightword_crit" for a word, "pre_fightword_crit_7" for one of its
    /// digits. The scripts number the words. 0 for a picture that isn't meant to float.
    static int GlyphKey(const std::string& spriteName);
    /// From now on the atlas's pictures with a number can float.
    static void TakeGlyphs(ui::UIAtlas& atlas);

private:
    static void OnLoaded(const engine::Value& object, int callback, const engine::Value&);

    enum class Progress { eNone, eLoading, eDone };
    static inline Progress s_progress = Progress::eNone;
};

}  // namespace bridge
