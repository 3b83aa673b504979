#pragma once

#include <algorithm>
#include <string>
#include <typeinfo>
#include <vector>

#include "engine/log/Log.h"

namespace core {

/// How an earlier floor asks a later one.
///
/// Whoever asks declares an abstract class in its own words, and beside it the answers of a client where nobody
/// answers, as the static function `Nobody`. The later floor derives from the class and provides itself while it
/// lives:
///
///     class SceneProxy {
///     public:
///         virtual bool IsWalkable(float x, float z) const = 0;
///         static SceneProxy& Nobody();
///     };
///
///     core::Provided<SceneProxy> provided_{*this};    // in the scene
///     core::Ask<SceneProxy>().IsWalkable(x, z);       // anywhere
///
/// A later provider stands in front of an earlier one, which answers again when the later one is gone: a test
/// provides its own and leaves nothing behind. Providers come and go on the main thread.
template <class Questions>
class Provided;

namespace detail {

/// The providers of one class of questions. It exists from the program's start wherever somebody asks, and to its
/// end, whichever statics end before.
class Desk {
public:
    explicit Desk(const std::type_info& questions) : questions(questions) { All().push_back(this); }
    static std::vector<const Desk*>& All() {
        static std::vector<const Desk*> all;
        return all;
    }

    const std::type_info& questions;
    std::vector<void*> providers;
};

template <class Questions>
inline Desk& s_desk = *new Desk(typeid(Questions));

}  // namespace detail

template <class Questions>
Questions& Ask() {
    const std::vector<void*>& providers = detail::s_desk<Questions>.providers;
    return providers.empty() ? Questions::Nobody() : *static_cast<Questions*>(providers.back());
}

template <class Questions>
class Provided {
public:
    explicit Provided(Questions& provider) : provider_(&provider) {
        engine::MainThreadOnly();
        detail::s_desk<Questions>.providers.push_back(provider_);
    }
    ~Provided() {
        engine::MainThreadOnly();
        std::vector<void*>& providers = detail::s_desk<Questions>.providers;
        providers.erase(std::find(providers.begin(), providers.end(), provider_));
    }
    Provided(const Provided&) = delete;
    Provided& operator=(const Provided&) = delete;

private:
    void* provider_;
};

/// The classes of questions that somebody asks and nobody answers, by name and in order.
std::vector<std::string> UnansweredQuestions();

}  // namespace core
