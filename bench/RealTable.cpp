// uses: resource/items data/table
//
// The client's own list of resources instead of the plain table of the standing benchmark, and zlib itself as the
// yardstick instead of the client's wrapper around it.
#include <benchmark/benchmark.h>
#include <malloc.h>
#include <zlib.h>

#include "core/config/GameConfig.h"
#include "core/stream/QelmarStream.h"
#include "core/stream/Zlib.h"
#include "data/table/StringPool.h"
#include "data/table/TableConfig.h"
#include "resource/items/ResTables.h"

namespace {

using namespace resource;

// Times the loading of a large resource list and, apart from that, the inflating of its bytes by
// two ways. Pack makes a list of the asked length, writes it as a string pool followed by the
// table, compresses both together and keeps the result for later calls. ListOfResources goes the
// other way, from packed bytes to records, and also measures the memory they take. The other two
// inflate the same bytes through the wrapper and through zlib, so that the wrapper's own cost
// shows.
struct Packed {
    core::Bytes bytes;
    std::size_t size = 0;
};

const Packed& Pack(int rows) {
    // References into a std::map stay good when more entries come, so a caller may keep what it
    // was given.
    static std::map<int, Packed> packs;
    Packed& packed = packs[rows];
    // The size is set near the end of the first call, so 0 means that this length hasn't been made
    // yet.
    if (packed.size) return packed;
    data::TableConfig::s_bTableStreamRead = true;
    core::GameConfig::SetUseDevelop(false);
    ResKindUtil::Init();
    ResInfoTable holder;
    holder.DefineColumns();
    data::CsvTable& table = *holder.Csv();
    for (int i = 0; i < rows; ++i) {
        const int row = table.AddRow();
        table.SetObjectData(row, 0, 20'000'000 + i);
        // Spreads the names so that they don't come in order: row 1 has 7919, and row 127 has
        // 1,005,713 - 1,000,003 = 5710.
        table.SetObjectData(row, 1, "model_" + std::to_string(i * 7919 % 1'000'003));
        table.SetObjectData(row, 2, i * 10'007 % 300'007);
        table.SetObjectData(row, 3, 1 + i % 13);
        table.SetObjectData(row, 4, "models/characters/" + std::to_string(i % 200) + "/");
        table.SetObjectData(row, 5, ResKindUtil::GetKindName(ResType::eModel));
        table.SetObjectData(row, 6, 0);
        // Two numbers of 16 hex digits and the closing zero.
        char sum[33];
        std::snprintf(sum, sizeof sum, "%016llx%016llx", i * 0x9E3779B97F4A7C15ull, i * 0xC2B2AE3D27D4EB4Full);
        table.SetObjectData(row, 7, sum);
        table.SetObjectData(row, 8, "");
    }
    data::StringPool pool;
    core::QelmarStream body, stream;
    // Writing the table fills the pool, so it comes first. In the stream the pool still goes ahead
    // of the table, because the reader needs it to load the rows.
    table.WriteBinary(body, {7}, &pool);
    pool.Write(stream);
    stream.WriteSubStream(body);
    const core::Bytes plain = *stream.DetachMemoryStream();
    packed.size = plain.size();
    packed.bytes = core::ZlibUtil::CompressBuffer(plain);
    return packed;
}

void ListOfResources(benchmark::State& state) {
    const Packed& pack = Pack(static_cast<int>(state.range(0)));
    std::size_t used = 0;
    for (auto _ : state) {
        // A new copy of the packed bytes for each round, as the stream is inflated in place of
        // them.
        core::QelmarStream stream(std::make_shared<core::Bytes>(pack.bytes), true);
        stream.UncompressZlib();
        auto pool = std::make_shared<data::StringPool>(data::StringPool::Read(stream));
        core::QelmarStream body = stream.ReadSubStream();
        // Bytes in use on the heap and in blocks mapped on their own, as large ones are. The pool
        // is already loaded and so isn't counted.
        const std::size_t before = mallinfo2().uordblks + mallinfo2().hblkhd;
        auto table = std::make_unique<ResInfoTable>();
        if (table->LoadFromStream(body, pool) != data::CsvLoadResult::eNone) std::abort();
        table->Destroy();
        // Taken after Destroy, so it shows what the records keep and not what loading needed for a
        // while.
        used = mallinfo2().uordblks + mallinfo2().hblkhd - before;
        if (table->GetRecords().size() != static_cast<std::size_t>(state.range(0)))
            state.SkipWithError("rows are missing");
        state.PauseTiming();  // the client keeps its records until it ends
        table = nullptr;
        state.ResumeTiming();
    }
    state.counters["bytes a record"] = static_cast<double>(used) / static_cast<double>(state.range(0));
    state.SetItemsProcessed(state.iterations() * state.range(0));
}
BENCHMARK(ListOfResources)->Arg(1000)->Arg(10000)->Arg(100000)->Unit(benchmark::kMillisecond);

void InflateByWrapper(benchmark::State& state) {
    const Packed& pack = Pack(static_cast<int>(state.range(0)));
    for (auto _ : state) benchmark::DoNotOptimize(core::ZlibUtil::UncompressBytes(pack.bytes));
}
BENCHMARK(InflateByWrapper)->Arg(100000)->Unit(benchmark::kMillisecond);

void InflateByZlib(benchmark::State& state) {
    const Packed& pack = Pack(static_cast<int>(state.range(0)));
    for (auto _ : state) {
        // A plain new[] leaves the bytes unset, where make_unique would spend time on clearing
        // them.
        std::unique_ptr<std::uint8_t[]> plain(new std::uint8_t[pack.size]);
        // Goes in as the room there is and comes back as the length that was written.
        uLongf size = pack.size;
        if (uncompress(plain.get(), &size, pack.bytes.data(), pack.bytes.size()) != Z_OK) std::abort();
        benchmark::DoNotOptimize(plain.get());
    }
}
BENCHMARK(InflateByZlib)->Arg(100000)->Unit(benchmark::kMillisecond);

}  // namespace
