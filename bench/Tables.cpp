// uses: data/table

#include <benchmark/benchmark.h>

#include "core/config/GameConfig.h"
#include "core/stream/Zlib.h"
#include "data/table/CsvTableRegistry.h"
#include "data/table/TableConfig.h"

namespace {

using data::CsvValueType;

struct Resource {
    int id, size, version;
    std::string name, folder, kind;
};

class ResourceTable : public data::CsvTableHolder {
public:
    // Turns the cells of the table into typed records. The column numbers 0 to 5 and their types
    // must match SetColumns in Pack.
    void BuildRecords() override {
        data::CsvTable& table = *Csv();
        int count = table.GetRowCount();
        // Room for all rows at once, so that growing doesn't move the records and their strings
        // again and again.
        resources.reserve(static_cast<std::size_t>(count));
        for (int row = 0; row < count; ++row) {
            Resource& resource = resources.emplace_back();
            resource.id = table.GetIntData(row, 0);
            resource.name = table.GetData(row, 1);
            resource.size = table.GetIntData(row, 2);
            resource.version = table.GetIntData(row, 3);
            resource.folder = table.GetData(row, 4);
            resource.kind = table.GetData(row, 5);
        }
    }
    std::vector<Resource> resources;
};

constexpr int kRows = 100'000;

/// A pack with one table, deflated as it is shipped.
const core::Bytes& Pack() {
    // Built at the first call and kept for both benchmarks. Both ask for it before their loops, so
    // making it isn't timed.
    static const core::Bytes pack = [] {
        data::CsvTable table;
        table.SetColumns({}, {},
                         {CsvValueType::eTypeInt, CsvValueType::eTypeString, CsvValueType::eTypeInt,
                          CsvValueType::eTypeInt, CsvValueType::eTypeString, CsvValueType::eTypeString});
        for (int i = 0; i < kRows; ++i) {
            int row = table.AddRow();
            table.SetObjectData(row, 0, 20'000'000 + i);
            // Names that differ in all rows and don't come sorted: row 126 gets model_997794, row
            // 127 gets model_5710. The largest product, 99,999 * 7919, still fits an int.
            table.SetObjectData(row, 1, "model_" + std::to_string(i * 7919 % 1'000'003));
            table.SetObjectData(row, 2, i * 10'007 % 300'007);
            table.SetObjectData(row, 3, 1 + i % 13);
            // Only 200 different folders, so each one comes back 500 times, unlike the names.
            table.SetObjectData(row, 4, "models/characters/" + std::to_string(i % 200));
            table.SetObjectData(row, 5, "model");
        }
        data::StringPool pool;
        // Two streams, because the pool stands before the table in the pack but is handed to
        // WriteBinary first. Writing the pool before the body would leave out what the body adds
        // to it.
        core::QelmarStream body, stream;
        table.WriteBinary(body, {}, &pool);
        pool.Write(stream);
        stream.WriteInt(1);
        // The same name under which LoadTable registers its kind.
        stream.WriteString("resinfo");
        stream.WriteSubStream(body);
        stream.CompressZlib();
        return *stream.DetachMemoryStream();
    }();
    return pack;
}

void LoadTable(benchmark::State& state) {
    data::TableConfig::s_bTableStreamRead = true;
    core::GameConfig::SetUseDevelop(false);
    data::CsvTableRegistry registry;
    // The registry gets a function that makes the holder, not a holder.
    registry.RegisterKind(1, "resinfo", std::make_shared<ResourceTable>);
    const core::Bytes& pack = Pack();
    for (auto _ : state) {
        // Uncompressing changes the stream, so each iteration starts from its own copy of the
        // packed bytes. The copy and the inflating are part of the time; InflateOnly shows the
        // share of the latter.
        core::QelmarStream stream(std::make_shared<core::Bytes>(pack), true);
        stream.UncompressZlib();
        registry.LoadPack(stream, true);
    }
}
BENCHMARK(LoadTable)->Unit(benchmark::kMillisecond);

void InflateOnly(benchmark::State& state) {
    const core::Bytes& pack = Pack();
    for (auto _ : state) benchmark::DoNotOptimize(core::ZlibUtil::UncompressBytes(pack));
}
BENCHMARK(InflateOnly)->Unit(benchmark::kMillisecond);

}  // namespace
