// uses: resource/packs
#include <cstdlib>
#include <filesystem>
#include <random>
#include <string>

#include <benchmark/benchmark.h>
#include <unistd.h>

#include "engine/files/File.h"
#include "resource/packs/Unpacking.h"

namespace {

namespace fs = std::filesystem;

// Compares unpacking our own pack format with unzip and with lz4 piped into tar, on the same 2,000
// files of random bytes. MakePacks writes the files and the three archives once into a temporary
// folder. Measure then empties the output folder before each round and times just the unpacking.
// The speeds are all worked out from the size of our pack, so they can be compared directly.
constexpr int kFiles = 2000;
constexpr std::size_t kLargest = 200'000;
const std::string kFolder = fs::temp_directory_path() / "bench_packs";

// The command runs inside kFolder, and a failure there or in the cd ends the program, so no time
// is reported for work that wasn't done.
void Run(const std::string& command) {
    if (std::system(("cd " + kFolder + " && " + command).c_str()) != 0) std::abort();
}

/// The same files in our form, as a ZIP archive, and as a tar archive that lz4 has packed. Resources are
/// compressed already, so none of them makes the bytes fewer.
void MakePacks() {
    static const bool made = [] {
        // Registered after kFolder was made, so it runs before that string is destroyed.
        std::atexit([] { fs::remove_all(kFolder); });
        resource::ResKindUtil::Init();
        fs::create_directories(kFolder + "/out");
        // The fixed seed gives the same bytes on each run.
        std::mt19937 random(1);
        std::vector<std::uint8_t> noise(2 * kLargest);
        for (std::uint8_t& byte : noise) byte = static_cast<std::uint8_t>(random());
        resource::PackWriter pack(kFolder + "/ours", resource::PACK_HEAD);
        for (int i = 0; i < kFiles; ++i) {
            const std::string name = "art/" + std::to_string(i % 20) + "/" + std::to_string(i);
            // Start and length are both below 200,000, so a piece ends before 400,000, the size of
            // the noise. A length of 0 is possible and makes an empty file.
            const std::span bytes(noise.data() + random() % kLargest, random() % kLargest);
            pack.Add(name, 1, resource::ResType::eCustom, bytes);
            engine::File::Writer file(kFolder + "/in/" + name + "_v1.kq");
            file.Write(bytes);
            file.Finish(false);
        }
        pack.Finish();
        Run("cd in && zip -q -r ../theirs.zip . && tar c . | lz4 -q > ../theirs.lz4");
        return true;
    }();
    (void)made;
}

/// Each way ends with the files on the disk.
template <class Unpack>
void Measure(benchmark::State& state, Unpack unpack) {
    MakePacks();
    for (auto _ : state) {
        state.PauseTiming();
        fs::remove_all(kFolder + "/out");
        fs::create_directories(kFolder + "/out");
        ::sync();
        state.ResumeTiming();
        unpack();
    }
    state.SetBytesProcessed(state.iterations() * static_cast<std::int64_t>(fs::file_size(kFolder + "/ours")));
}

void Ours(benchmark::State& state) {
    Measure(state, [] {
        resource::FileByteStream pack(kFolder + "/ours");
        const resource::PackContent content = resource::ReadPack(pack, resource::PACK_HEAD);
        // A result that counts as true means failure here.
        if (resource::Unpack(pack, content, kFolder + "/out")) std::abort();
    });
}
// The other two ways work in child processes, whose processor time wouldn't be counted, so the
// three go by the clock.
BENCHMARK(Ours)->UseRealTime()->Unit(benchmark::kMillisecond);

void Unzip(benchmark::State& state) {
    Measure(state, [] { Run("unzip -q theirs.zip -d out && sync -f out"); });
}
BENCHMARK(Unzip)->UseRealTime()->Unit(benchmark::kMillisecond);

void Lz4AndTar(benchmark::State& state) {
    Measure(state, [] { Run("lz4 -dcq theirs.lz4 | tar x -C out && sync -f out"); });
}
BENCHMARK(Lz4AndTar)->UseRealTime()->Unit(benchmark::kMillisecond);

}  // namespace
