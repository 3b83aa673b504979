#pragma once

#include <map>
#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "resource/items/ResMgr.h"
#include "resource/items/ResTables.h"

namespace resource {

/// The tables that ship together as one resource, read apart from those in use.
///
///     auto bundle = TableBundle::Read(stream);  // any thread
///     bundle->Install();                        // main thread
class TableBundle {
public:
    /// Throws where the stream is broken or has no good list of resources. Other tables that can't be read are
    /// left out, and those in use stay. `onSection` gets the number of each section, from 0 on.
    static std::shared_ptr<TableBundle> Read(core::QelmarStream& stream,
                                             const engine::Delegate<void(int)>& onSection = {});

    const std::shared_ptr<ResInfoTable>& ResInfos() const { return resInfos_; }
    /// Takes the place of the tables in use. Whoever holds one of those keeps the old records.
    void Install();

private:
    void ReadSection(const std::string& name, core::QelmarStream stream, std::shared_ptr<const data::StringPool> pool);

    std::shared_ptr<ResInfoTable> resInfos_;
    std::map<int, std::shared_ptr<data::CsvTableHolder>> tables_;
    std::vector<std::pair<std::string, int>> executionOrder_;
    std::shared_ptr<core::QelmarStream> shaderProperties_;
};

/// The bundle of tables as a resource, id 1. With it come the records of all others.
///
/// A second load brings newer tables; the old ones serve until then, and go on when it fails.
class ResInfoResource : public ResourceItem {
    ENGINE_TYPE(ResInfoResource);

public:
    static constexpr int kId = 1;

    using ResourceItem::ResourceItem;

    const std::shared_ptr<ResInfoTable>& GetTable() const { return table_; }
    void SetTable(std::shared_ptr<ResInfoTable> table) { table_ = std::move(table); }
    /// Of the registry, by its name there. An unknown one is logged and gives none.
    std::shared_ptr<data::CsvTableHolder> GetTableByName(const std::string& name) const;
    /// The next load is that of this record.
    void BeginReload(ResInfoPtr info);

    bool Parse() override;
    bool IsLoaded() const override { return table_ != nullptr; }
    bool IsLoadSucceeded() const override { return isParsed_; }
    std::vector<int> GetDependencyIds() override { return {}; }

protected:
    void ReleaseAssets() override { table_ = nullptr; }

private:
    std::shared_ptr<ResInfoTable> table_;
    bool isParsed_ = false;  ///< the latest bytes were good
};

class ResInfoResMgr : public ResMgr {
public:
    using ResMgr::ResMgr;

    /// None for an unknown id. Those of files without a record always have one.
    ResInfoPtr GetResInfo(int id);
    /// Both give none while the tables aren't there.
    std::shared_ptr<ResInfoTable> GetTable() const;
    std::shared_ptr<ResInfoResource> GetResInfoResource() const;
};

}  // namespace resource
