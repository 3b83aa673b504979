/*
 * Maps table names to kinds and kinds to factories, and makes holders from them on demand. A pack
 * is either read at once, into new holders that replace the old ones, or only indexed: then the
 * registry keeps the stream, the shared texts and the offset of each table it can load, and reads
 * a table when its name is asked for. These three belong together and are set and dropped
 * together.
 */
#include "data/table/CsvTableRegistry.h"

#include <algorithm>

#include "core/config/GameConfig.h"
#include "core/enums/ServiceTypes.h"
#include "core/log/Errors.h"
#include "core/log/FrameworkLog.h"
#include "data/table/TableConfig.h"
#include "engine/log/Log.h"

namespace data {

using core::CsvKind;
using core::FrameworkLog;

namespace {

/// Keeps the records only. A table that can't be read costs a log entry, and has none.
bool Load(CsvTableHolder& holder, int kind, core::QelmarStream& stream, std::shared_ptr<const StringPool> pool) {
    std::string error;
    try {
        error = core::CsvLoadResultUtil::ToMessage(holder.LoadFromStream(stream, std::move(pool)));
    } catch (const std::exception& failure) {
        // The load may have stopped halfway through the records, so ClearTable, which derived
        // classes extend, empties them too.
        error = failure.what();
        holder.ClearTable();
    }
    const bool isGood = holder.IsLoaded();
    if (!isGood) engine::Log::Error("table kind " + std::to_string(kind) + " " + error);
    holder.Destroy();
    return isGood;
}

}  // namespace

ENGINE_DEFINE(CsvTableRegistry, core::Singleton, "Tessark.CommonSystem.DataDefine.Csv.CsvTableRegistry") {}

CsvTableRegistry::CsvTableRegistry() : Service(false, core::SingletonUpdateType::eCsvSingleton, core::eCsvSingleton) {}

void CsvTableRegistry::UnInitSingleton() {
    holders_.clear();
}

void CsvTableRegistry::RegisterKind(int kind, const std::string& name, Factory factory) {
    // try_emplace leaves an existing factory alone. The return comes before the name is entered,
    // so a second registration of a kind adds no name for it either.
    if (!factories_.try_emplace(kind, std::move(factory)).second)
        return FrameworkLog::Warning("重复kq的csv标志ID--" + std::to_string(kind));
    kindsByName_[name] = kind;
}

int CsvTableRegistry::GetKindId(const std::string& name) const {
    auto kind = kindsByName_.find(name);
    if (kind == kindsByName_.end()) throw engine::ArgumentError("no table kind " + name);
    return kind->second;
}

std::shared_ptr<CsvTableHolder> CsvTableRegistry::CreateHolder(int kind) const {
    auto factory = factories_.find(kind);
    return factory == factories_.end() ? nullptr : factory->second();
}

std::shared_ptr<CsvTableHolder> CsvTableRegistry::GetHolder(int kind) {
    for (const auto& [id, holder] : holders_)
        if (id == kind) return holder;
    std::shared_ptr<CsvTableHolder> holder = CreateHolder(kind);
    // A kind without a factory isn't stored, so it can still get a holder once its factory is
    // registered.
    if (holder) holders_.emplace_back(kind, holder);
    return holder;
}

std::shared_ptr<CsvTableHolder> CsvTableRegistry::GetHolderByName(const std::string& name) {
    auto kind = kindsByName_.find(name);
    return kind == kindsByName_.end() ? nullptr : GetHolder(kind->second);
}

void CsvTableRegistry::RemoveHolder(int kind) {
    std::erase_if(holders_, [kind](const auto& entry) { return entry.first == kind; });
}

void CsvTableRegistry::SetHolder(int kind, std::shared_ptr<CsvTableHolder> holder) {
    // The new holder goes to the end of the list, not to the old one's position. Whoever shares
    // the old holder keeps it alive.
    RemoveHolder(kind);
    holders_.emplace_back(kind, std::move(holder));
}

int CsvTableRegistry::ResolveKind(const std::string& name) {
    int kind = core::CsvKindUtil::NameToInt(name);
    // Built-in names win: KindResolver is asked only when the name gives eCoreEnd, which also
    // stays the answer when no resolver is set.
    return kind == static_cast<int>(CsvKind::eCoreEnd) && KindResolver ? KindResolver(name) : kind;
}

bool CsvTableRegistry::LoadPack(core::QelmarStream& stream, bool loadNow) {
    std::shared_ptr<const StringPool> pool;
    if (TableConfig::s_nTableFormatVersion > 1) pool = std::make_shared<StringPool>(StringPool::Read(stream));
    // Collected aside, so that a pack that throws halfway leaves the pending tables of an earlier
    // one as they were.
    std::vector<Pending> pending;
    for (int count = stream.ReadInt(); count > 0; --count) {
        std::string name = stream.ReadString();
        if (core::GameConfig::UseDevelop()) FrameworkLog::Warning(name + " being parse csv!");
        int kind = ResolveKind(name);
        bool isKnown = kind != static_cast<int>(CsvKind::eCoreEnd);
        if (!isKnown && LogUnknownKinds) engine::Log::Error(name + "未知的csv类型");
        auto length = static_cast<std::size_t>(stream.ReadInt());
        // A negative length turns into a huge unsigned number, so this check stops it as well as a
        // table that runs past the end.
        if (length > stream.GetRemaining()) throw core::OutOfRangeError(name + " ");
        std::size_t offset = stream.GetPosition();
        if (loadNow) {
            // The old records serve until the new ones are good.
            std::shared_ptr<CsvTableHolder> holder = CreateHolder(kind);
            if (holder && Load(*holder, kind, stream, pool)) SetHolder(kind, holder);
        } else if (kind != 0 && isKnown) {
            pending.push_back({kind, offset});
        }
        // The next entry is found by length, not by where reading stopped: a table at offset 40
        // with length 100 puts it at 140. So a skipped or failed table doesn't disturb those
        // behind it.
        stream.Seek(offset + length);
    }
    if (loadNow) return true;
    packStream_ = std::move(stream);
    packPool_ = std::move(pool);
    pending_ = std::move(pending);
    return false;
}

bool CsvTableRegistry::LoadPending(int kind) {
    auto table = std::ranges::find(pending_, kind, &Pending::kind);
    std::shared_ptr<CsvTableHolder> holder = GetHolder(kind);
    // A table that is no longer pending still counts as found if its holder has loaded, so a name
    // can be asked for twice.
    if (table == pending_.end() || !holder) return holder && holder->IsLoaded();
    // The offset has to be used before erase, which makes the iterator invalid.
    packStream_->Seek(table->offset);
    pending_.erase(table);
    if (!holder->IsLoaded()) Load(*holder, kind, *packStream_, packPool_);
    return true;
}

bool CsvTableRegistry::LoadCsvByNames(std::optional<std::span<const std::string>> names) {
    if (!packStream_) {
        FrameworkLog::Warning("LoadCsvByNames stream is null");
        return false;
    }
    if (names) {
        for (const std::string& name : *names) {
            FrameworkLog::Log("load csvName " + name, 2);
            if (!LoadPending(ResolveKind(name))) FrameworkLog::Warning("csvName " + name + " not find type");
        }
        // The pack stays open while tables are left. When the names took the last one, control
        // goes on to the clean-up below, with nothing more to load.
        if (!pending_.empty()) return true;
    }
    // Goes through a copy, because LoadPending erases from pending_. Tables without a holder stay
    // in the list and are dropped with the pack.
    for (const Pending& table : std::vector(pending_)) {
        FrameworkLog::Log("load iType " + std::to_string(table.kind));
        LoadPending(table.kind);
    }
    packStream_.reset();
    packPool_.reset();
    pending_.clear();
    return true;
}

void CsvTableRegistry::ReleaseAll() {
    for (const auto& [kind, holder] : holders_) {
        if (kind > MaxEngineKind) return;
        if (holder->Csv()) holder->Csv()->Clear();
    }
}

}  // namespace data
