#pragma once

#include <string>

#include "core/service/Provided.h"
#include "engine/objects/Delegate.h"

namespace core {

class QelmarStream;

/// What the languages ask of the resources. Without those there is nothing to load.
class LanguageResources {
public:
    struct Loaded {
        int id = 0;
        std::string name;
        QelmarStream* stream = nullptr;  ///< null after a failure; valid until the release
        int state = 0;                   ///< for the log
    };

    /// The id of a resource; 0 where there is none.
    virtual int FindResource(const std::string& name) = 0;
    /// Of the resources with the ids of fonts; empty where there is none.
    virtual std::string FontResourceName(int id) = 0;
    /// Answers on the main thread, at once for a resource that is there.
    virtual void Load(int id, engine::Delegate<void(const Loaded&)> onLoaded) = 0;
    virtual float LoadProgress(int id) = 0;  ///< 0 to 1
    virtual void Release(int id) = 0;

    static LanguageResources& Nobody();

protected:
    ~LanguageResources() = default;
};

}  // namespace core
