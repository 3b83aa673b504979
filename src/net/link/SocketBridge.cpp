/*
 * Turns a script's list of ids into the manager's read filter; None is passed on as no list, not
 * as an empty one.
 */
#include "net/link/SocketBridge.h"

#include "engine/base/Convert.h"

namespace net {

void SocketBridge::setReadMsg(const engine::Value& ids) {
    if (ids.IsNone()) return Manager().setReadMsg(std::nullopt);
    std::vector<int> list;
    for (const engine::Value& id : ids.AsList()) list.push_back(engine::Saturate<int>(id.AsInteger()));
    Manager().setReadMsg(list);
}

}  // namespace net
