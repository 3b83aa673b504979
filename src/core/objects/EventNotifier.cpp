/*
 * Keeps a list of handlers for each event name and calls them in the order they were added. Each
 * running dispatch registers the address of its own position in the list, and the removing methods
 * correct these positions, so handlers can change the list while it is being walked. Entries of
 * the map are never erased, which keeps the reference held by a dispatch valid.
 */
#include "core/objects/EventNotifier.h"

#include <algorithm>

#include "engine/log/Log.h"

namespace core {

ENGINE_DEFINE(EventNotifier, Singleton, "CCore.Notify.EventNotifier") {}

void EventNotifier::AddEventHandler(const std::string& name, EventHandler handler) {
    std::vector<EventHandler>& list = handlers[name].handlers;
    if (std::find(list.begin(), list.end(), handler) == list.end()) list.push_back(std::move(handler));
}

void EventNotifier::RemoveEventHandler(const std::string& name, const EventHandler& handler) {
    auto found = handlers.find(name);
    if (found == handlers.end()) return;
    auto& [list, running] = found->second;
    auto place = std::find(list.begin(), list.end(), handler);
    if (place == list.end()) return;
    auto index = static_cast<std::size_t>(place - list.begin());
    list.erase(place);
    // If a handler at index 0 removes itself, the position goes from 1 back to 0, where its
    // successor now is. Without this the successor would be skipped.
    for (std::size_t* next : running)
        if (*next > index) --*next;
}

void EventNotifier::RemoveAllEventHandlers(const std::string& name) {
    auto found = handlers.find(name);
    if (found == handlers.end()) return;
    found->second.handlers.clear();
    for (std::size_t* next : found->second.next) *next = 0;
}

void EventNotifier::DispatchEvent(const std::string& name, const engine::Value& argument) {
    auto found = handlers.find(name);
    if (found == handlers.end()) return;
    List& list = found->second;
    std::size_t next = 0;
    list.next.push_back(&next);
    const struct Running {  // ends also where a script's error passes, which isn't caught here
        std::vector<std::size_t*>& all;
        // A dispatch started by a handler ends before the outer one, so the last position is the
        // one to drop.
        ~Running() { all.pop_back(); }
    } running{list.next};
    while (next < list.handlers.size()) {
        // Copied, since the handler may remove itself or make the vector reallocate during the
        // call.
        EventHandler handler = list.handlers[next++];
        try {
            handler(argument);
        } catch (const std::exception& error) {
            engine::Log::Exception(error, "a handler of " + name);
        }
    }
}

}  // namespace core
