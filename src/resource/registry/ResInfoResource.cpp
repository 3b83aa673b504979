#include "resource/registry/ResInfoResource.h"

#include <utility>

#include "core/log/FrameworkLog.h"
#include "core/service/Provided.h"
#include "core/stream/QelmarStream.h"
#include "data/table/CsvTableRegistry.h"
#include "data/table/TableConfig.h"
#include "data/types/TypeIdRegistry.h"
#include "engine/log/Error.h"
#include "engine/log/Log.h"
#include "resource/questions/ShaderRegistry.h"
#include "resource/registry/DynamicResource.h"

namespace resource {

using core::CsvKind;
using core::FrameworkLog;
using data::CsvTableRegistry;

ENGINE_DEFINE(ResInfoResource, ResourceItem, "Tessark.ResourceSystem.ResInfoResource") {}

std::shared_ptr<TableBundle> TableBundle::Read(core::QelmarStream& stream,
                                               const engine::Delegate<void(int)>& onSection) {
    auto bundle = std::make_shared<TableBundle>();
    std::shared_ptr<const data::StringPool> pool;
    if (data::TableConfig::s_nTableFormatVersion > 1)
        pool = std::make_shared<data::StringPool>(data::StringPool::Read(stream));
    for (int index = 0, count = stream.ReadInt(); index < count; ++index) {
        const std::string name = stream.ReadString();
        const int length = stream.ReadInt();
        if (length < 0 || static_cast<std::size_t>(length) > stream.GetRemaining())
            throw engine::DataError("the bundle of tables ends within " + name);
        core::Bytes bytes(static_cast<std::size_t>(length));
        stream.Read(bytes, length);
        bundle->ReadSection(name, core::QelmarStream(std::move(bytes)), pool);
        onSection(index);
    }
    if (!bundle->resInfos_) throw engine::DataError("the bundle of tables has no good list of resources");
    return bundle;
}

void TableBundle::ReadSection(const std::string& name, core::QelmarStream stream,
                              std::shared_ptr<const data::StringPool> pool) {
    if (name == "executionorder") {
        for (int count = stream.ReadInt(); count > 0; --count) {
            std::string behaviour = stream.ReadString();
            executionOrder_.emplace_back(std::move(behaviour), stream.ReadInt());
        }
        return;
    }
    if (name == "shaderpropertyinfo") {
        shaderProperties_ = std::make_shared<core::QelmarStream>(std::move(stream));
        return;
    }
    const CsvKind kind = core::CsvKindUtil::FromName(name);
    if (kind == CsvKind::eCoreEnd) return FrameworkLog::Warning(name + "未知的csv类型");
    std::shared_ptr<data::CsvTableHolder> table = CsvTableRegistry::Instance->CreateHolder(static_cast<int>(kind));
    if (!table) return;
    try {
        if (table->LoadFromStream(stream, std::move(pool)) != data::CsvLoadResult::eNone) return;
    } catch (const std::exception& error) {
        return engine::Log::Exception(error, "the table " + name);
    }
    table->Destroy();
    if (kind == CsvKind::eResinfo) resInfos_ = std::dynamic_pointer_cast<ResInfoTable>(table);
    tables_[static_cast<int>(kind)] = std::move(table);
}

void TableBundle::Install() {
    for (const auto& [kind, table] : tables_) CsvTableRegistry::Instance->SetHolder(kind, table);
    for (const auto& [behaviour, order] : executionOrder_)
        if (auto id = data::TypeIdRegistry::nameToId.find(behaviour); id != data::TypeIdRegistry::nameToId.end())
            data::TypeIdRegistry::idToId[id->second] = order;
    if (shaderProperties_) core::Ask<ShaderRegistry>().ReadPropertyKeys(*shaderProperties_);
    if (ResourceManager::Instance) ResourceManager::Instance->SetResInfoTable(resInfos_);
}

bool ResInfoResource::Parse() {
    isParsed_ = false;
    if (!m_dataStream || m_dataStream->Length() == 0) return false;
    auto bundle = TableBundle::Read(*m_dataStream, [this](int section) { SetProgress(0.6f + 0.1f * section); });
    bundle->Install();
    table_ = bundle->ResInfos();
    isParsed_ = true;
    return true;
}

void ResInfoResource::BeginReload(ResInfoPtr info) {
    m_resInfo = std::move(info);
    m_strFullUrl.clear();
    SetProgress(0);
}

std::shared_ptr<data::CsvTableHolder> ResInfoResource::GetTableByName(const std::string& name) const {
    const CsvKind kind = core::CsvKindUtil::FromName(name);
    if (kind == CsvKind::eResinfo) return table_;
    if (kind != CsvKind::eCoreEnd) return CsvTableRegistry::Instance->GetHolder(static_cast<int>(kind));
    FrameworkLog::Warning(name + "未知的csv类型");
    return nullptr;
}

std::shared_ptr<ResInfoResource> ResInfoResMgr::GetResInfoResource() const {
    auto found = GetLoadedResources().find(ResInfoResource::kId);
    return found == GetLoadedResources().end() ? nullptr : std::dynamic_pointer_cast<ResInfoResource>(found->second);
}

std::shared_ptr<ResInfoTable> ResInfoResMgr::GetTable() const {
    std::shared_ptr<ResInfoResource> resource = GetResInfoResource();
    return resource ? resource->GetTable() : nullptr;
}

ResInfoPtr ResInfoResMgr::GetResInfo(int id) {
    std::shared_ptr<ResInfoTable> table = GetTable();
    if (ResInfoPtr info = table ? table->GetResInfo(id) : nullptr) return info;
    if (id < DynamicResMgr::kFirstId || id > DynamicResMgr::kLastId) return nullptr;
    auto info = std::make_shared<ResInfo>("dynamic" + std::to_string(id), "dynamic", 0, ResType::eDynamic, 0, id);
    if (table) table->AddResInfo(info);
    return info;
}

}  // namespace resource
