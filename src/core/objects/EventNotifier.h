#pragma once

#include <cstddef>
#include <map>
#include <string>
#include <vector>

#include "core/objects/Singleton.h"
#include "engine/objects/Delegate.h"
#include "engine/objects/Value.h"

namespace core {

using EventHandler = engine::Delegate<void(const engine::Value& argument)>;

/// Calls handlers by the name of an event.
///
/// A handler may add and remove handlers, itself included: added ones are called for the same event. One
/// that throws is logged, and the others go on. Main thread only.
class EventNotifier : public Singleton {
    ENGINE_TYPE(EventNotifier);

public:
    EventNotifier(bool autoUpdate, int order) : Singleton(autoUpdate, order, order) {}

    void InitSingleton() override {}
    void UnInitSingleton() override {}

    /// Once only for each handler.
    void AddEventHandler(const std::string& name, EventHandler handler);
    void RemoveEventHandler(const std::string& name, const EventHandler& handler);
    void RemoveAllEventHandlers(const std::string& name);
    /// Stays true when the last handler is removed.
    bool HasEventHandler(const std::string& name) const { return handlers.contains(name); }

    virtual void DispatchEvent(const std::string& name, const engine::Value& argument);

private:
    struct List {
        std::vector<EventHandler> handlers;
        std::vector<std::size_t*> next;  ///< where the running dispatches go on
    };
    std::map<std::string, List> handlers;
};

}  // namespace core
