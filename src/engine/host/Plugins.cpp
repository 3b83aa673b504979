/*
 * Keeps a table of methods that can be called by class and method name, and a list of replies for
 * nodes. Reply appends to the list under the mutex, which guards the list and not the table;
 * DeliverReplies later takes the whole list and sends each message to the node of that name.
 */
#include "engine/host/Plugins.h"

#include <map>
#include <mutex>
#include <utility>
#include <vector>

#include "engine/host/Steps.h"
#include "engine/log/Log.h"
#include "engine/scene/Node.h"

namespace engine {
namespace {

struct Message {
    std::string node, method, text;
};
struct Waiting {
    std::map<std::pair<std::string, std::string>, Plugins::StaticMethod> methods;
    std::mutex mutex;
    std::vector<Message> replies;
};
Waiting& GetWaiting() {
    static Waiting& state = *new Waiting;  // other threads may reply while statics go
    return state;
}

std::vector<Message> TakeReplies() {
    std::lock_guard lock(GetWaiting().mutex);
    // Empties the list under the lock and hands it out, so that messages are sent without the
    // lock. A receiver may therefore call Reply itself, and that reply comes with the next
    // delivery.
    return std::exchange(GetWaiting().replies, {});
}

}  // namespace

void DeliverReplies() {
    for (const Message& reply : TakeReplies()) {
        // Looked up at delivery, not when the reply was made: a node that is gone by then costs a
        // warning, and the other replies still arrive.
        if (Node* node = Node::Find(reply.node))
            node->SendMessage(reply.method, reply.text);
        else
            Log::Warning("No object " + reply.node + " for the device's message " + reply.method);
    }
}

void DropReplies() {
    TakeReplies();
}

namespace Plugins {

Value CallStatic(std::string_view className, std::string_view method, const Value::List& arguments) {
    const auto& methods = GetWaiting().methods;
    auto found = methods.find({std::string(className), std::string(method)});
    if (found == methods.end())
        throw PluginAbsentError("the device has no " + std::string(className) + "." + std::string(method));
    StaticMethod call = found->second;  // it may replace itself
    return call(arguments);
}

void Register(std::string_view className, std::string_view method, StaticMethod call) {
    std::pair name{std::string(className), std::string(method)};
    // An empty call removes the entry, and a second one under the same names replaces the first.
    if (call)
        GetWaiting().methods[name] = std::move(call);
    else
        GetWaiting().methods.erase(name);
}

void Clear() {
    GetWaiting().methods.clear();
    DropReplies();
}

void Reply(std::string node, std::string method, std::string text) {
    std::lock_guard lock(GetWaiting().mutex);
    GetWaiting().replies.push_back({std::move(node), std::move(method), std::move(text)});
}

}  // namespace Plugins
}  // namespace engine
