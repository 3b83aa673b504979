#pragma once

#include <utility>

#include "core/objects/Singleton.h"
#include "engine/objects/Value.h"

namespace core {

/// The base of a service that everybody reaches as `Instance` while it lives:
///
///     class VideoSingleton : public core::Service<VideoSingleton> {
///
///     if (VideoSingleton::Instance) VideoSingleton::Instance->PauseVideo(id);
///
/// A call that must fail without the service goes through bridge::ServiceOf. Reflection finds the service as the
/// class's static "Instance"; scripts don't keep it past its end. `Base` is the class of an earlier floor that the
/// service stands in for.
template <class Self, class Base = Singleton>
class Service : public Base {
public:
    /// The latest one made, null when it is gone.
    static inline Self* Instance = nullptr;

    // The base's only throw.
    void InitSingleton() override = 0;
    void UnInitSingleton() override = 0;

    template <class T>
    static void NoteHooks(engine::Type& type) {
        engine::detail::Add<engine::detail::Caller<true, engine::Value>>(type, "Instance", &Find);
    }

protected:
    template <class... A>
    __attribute__((no_sanitize("vptr"))) explicit Service(A... arguments) : Base(arguments...) {
        Instance = static_cast<Self*>(this);  // the object is one, though its constructor has yet to run
    }
    ~Service() override {
        if (Instance == this) Instance = nullptr;
    }

private:
    static engine::Value Find() { return Instance ? Instance->weak_from_this().lock() : nullptr; }
};

}  // namespace core
