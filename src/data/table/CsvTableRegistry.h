#pragma once

#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <span>
#include <string>
#include <vector>

#include "core/objects/Service.h"
#include "data/table/CsvTableHolder.h"

namespace data {

/// Knows every kind of configuration table, keeps one holder for each, and loads packs of them.
///
/// Whoever owns a kind registers a factory for its holder. Main thread only.
class CsvTableRegistry : public core::Service<CsvTableRegistry> {
    ENGINE_TYPE(CsvTableRegistry);

public:
    using Factory = std::function<std::shared_ptr<CsvTableHolder>()>;
    /// ReleaseAll stops at the first holder of a higher kind.
    static constexpr int MaxEngineKind = 150;

    CsvTableRegistry();

    /// Knows names beyond those of core::CsvKind; 100 for an unknown one.
    static inline std::function<int(const std::string& name)> KindResolver;
    static inline bool LogUnknownKinds = false;

    /// The first factory of a kind stays.
    void RegisterKind(int kind, const std::string& name, Factory factory);
    /// Throws ArgumentError for a name that nobody registered.
    int GetKindId(const std::string& name) const;

    /// The kind of a table in a pack: built in, or by KindResolver.
    static int ResolveKind(const std::string& name);

    /// These give none for a kind without a factory.
    std::shared_ptr<CsvTableHolder> CreateHolder(int kind) const;
    /// Made at the first call.
    std::shared_ptr<CsvTableHolder> GetHolder(int kind);
    std::shared_ptr<CsvTableHolder> GetHolderByName(const std::string& name);
    void RemoveHolder(int kind);
    /// Takes the place of the one in use, which its users keep.
    void SetHolder(int kind, std::shared_ptr<CsvTableHolder> holder);

    /// Loads all tables and returns true, or takes the stream, leaving `stream` closed, and returns
    /// false: then LoadCsvByNames loads them.
    bool LoadPack(core::QelmarStream& stream, bool loadNow);
    /// Without names, all that are left. False without a pack.
    bool LoadCsvByNames(std::optional<std::span<const std::string>> names = std::nullopt);
    /// Drops the rows that the records were built from.
    void ReleaseAll();

    void InitSingleton() override {}
    void UnInitSingleton() override;

private:
    struct Pending {
        int kind;
        std::size_t offset;
    };

    /// False for a table that the pack doesn't have, or that has no holder.
    bool LoadPending(int kind);

    std::map<int, Factory> factories_;
    std::map<std::string, int> kindsByName_;
    /// In the order of their first use.
    std::vector<std::pair<int, std::shared_ptr<CsvTableHolder>>> holders_;

    std::optional<core::QelmarStream> packStream_;
    std::shared_ptr<const StringPool> packPool_;
    std::vector<Pending> pending_;
};

}  // namespace data
