#pragma once

#include <string>

#include "engine/base/Delegate.h"

namespace core {

class QelmarStream;

/// What the languages ask of the resources, the fonts and the labels' styles. Those fill it when they
/// start; without them there is nothing to load.
struct LanguageHooks {
    struct Loaded {
        int id = 0;
        std::string name;
        QelmarStream* stream = nullptr;  ///< null after a failure; valid until the release
        int state = 0;                   ///< for the log
    };

    /// The id of a resource; 0 where there is none.
    static inline engine::Delegate<int(const std::string& name)> FindResource;
    /// Of the resources with the ids of fonts; empty where there is none.
    static inline engine::Delegate<std::string(int id)> FontResourceName;
    /// Answers on the main thread, at once for a resource that is there.
    static inline engine::Delegate<void(int id, engine::Delegate<void(const Loaded&)> onLoaded)> Load;
    static inline engine::Delegate<float(int id)> LoadProgress;  ///< 0 to 1
    static inline engine::Delegate<void(int id)> Release;

    /// A font by its name in small letters.
    static inline engine::Delegate<engine::AnyHandle(const std::string& name, int size)> FindFont;
    static inline engine::Delegate<void(QelmarStream& stream)> ReadLabelStyles;
};

}  // namespace core
