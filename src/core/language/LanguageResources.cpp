/*
 * Provides resources that hold nothing: FindResource gives 0, so a LanguageLoader that gets them
 * starts no load and counts as done.
 */
#include "core/language/LanguageResources.h"

namespace core {

LanguageResources& LanguageResources::Nobody() {
    struct NoResources final : LanguageResources {
        int FindResource(const std::string&) override { return 0; }
        std::string FontResourceName(int) override { return {}; }
        // Drops the callback, so no answer comes.
        void Load(int, engine::Delegate<void(const Loaded&)>) override {}
        float LoadProgress(int) override { return 0; }
        void Release(int) override {}
    };
    static NoResources none;
    return none;
}

}  // namespace core
