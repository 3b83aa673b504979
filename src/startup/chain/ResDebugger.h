#pragma once

#include <string>
#include <vector>

#include "core/objects/OnDemand.h"
#include "engine/objects/Handle.h"
#include "resource/items/ResKind.h"

namespace resource {
class ResourceItem;
}

namespace startup {

/// One resource as a debugger of resources writes it: id, kind, name and use count, parted by tabs.
struct ResDebugRecord {
    ResDebugRecord(int id, std::string name, resource::ResType kind) : id(id), name(std::move(name)), kind(kind) {}
    /// Throws engine::DataError where the text is no record.
    explicit ResDebugRecord(const std::string& text);
    std::string ToString() const;

    int id;
    std::string name;
    resource::ResType kind;
    int count = 1;
    engine::AnyHandle obj;  ///< not written
};

/// Where the client tells of its resources and display objects. No debugger is attached, so nothing happens.
class ResDebugger {
public:
    static constexpr core::OnDemand<ResDebugger> Instance{};
    void Dispose() {}

    void OnResource(const resource::ResourceItem&) {}
    void OnCreateDisplayObject(int /*id*/) {}
    void OnEvent(int /*id*/, int /*value*/) {}
    void OnEvent(int /*id*/, const std::string& /*text*/) {}
    void OnEvent(int /*id*/, const std::vector<int>& /*values*/) {}
    void OnEvent(int /*id*/, const std::vector<std::string>& /*texts*/) {}
};

}  // namespace startup
