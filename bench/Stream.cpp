// uses: core/stream

#include <benchmark/benchmark.h>

#include "core/stream/QelmarStream.h"

namespace {

using core::Bytes;
using core::QelmarStream;

/// Objects as scenes store them: numbers, a place, a turn, a colour and a name. `bytes` in all.
core::SharedBytes MakeRecords(std::int64_t bytes) {
    QelmarStream stream;
    // The length is checked only between records, so the last one is always whole: the result may
    // run past `bytes` by part of a record, and with 0 it is empty.
    for (int i = 0; static_cast<std::int64_t>(stream.Length()) < bytes; ++i) {
        stream.WriteInt(i);
        stream.WriteFloat(0.5f);
        stream.WriteBool(i % 2);
        stream.WriteShortByInt(i);
        stream.WriteVector3({1, 2, 3});
        stream.WriteQuaternion({});
        stream.WriteColor({});
        stream.WriteString("record");
    }
    return stream.DetachMemoryStream();
}

struct Object {
    int id;
    float size;
    bool isOn;
    short kind;
    engine::Vector3 place;
    engine::Quaternion turn;
    engine::Color color;
    std::string name;
};

void ReadThroughStream(benchmark::State& state) {
    const core::SharedBytes records = MakeRecords(state.range(0));
    for (auto _ : state) {
        // Each iteration reads the same shared records from the start again; making them is left
        // out of the time.
        QelmarStream stream(records, true);
        while (stream.GetRemaining() > 0) {
            Object object;
            // The reads must keep the order and the types of the writes in MakeRecords. One field
            // skipped or swapped shifts all that follow.
            object.id = stream.ReadInt();
            object.size = stream.ReadFloat();
            object.isOn = stream.ReadBool();
            object.kind = stream.ReadShort();
            object.place = stream.ReadVector3();
            object.turn = stream.ReadQuaternion();
            object.color = stream.ReadColor();
            object.name = stream.ReadString();
            // Without this the compiler could drop reads whose results nobody uses.
            benchmark::DoNotOptimize(object);
        }
    }
    state.SetBytesProcessed(static_cast<std::int64_t>(state.iterations() * records->size()));
}
// What fits the processor's cache shows the difference; with more, both ways wait for the memory.
BENCHMARK(ReadThroughStream)->Arg(200'000)->Arg(100'000'000)->Unit(benchmark::kMicrosecond);

// Takes the pointer by reference, so that each call moves it on to the next field. T must be a
// type that may be filled byte by byte.
template <class T>
T Next(const std::uint8_t*& p) {
    T value;
    // The fields lie packed, without padding: after an int, a float and a bool the short starts at
    // offset 9. Copying works at any address, where reading through a cast pointer would need an
    // aligned one.
    std::memcpy(&value, p, sizeof value);
    p += sizeof value;
    return value;
}

void ReadThroughPointer(benchmark::State& state) {
    const core::SharedBytes records = MakeRecords(state.range(0));
    for (auto _ : state) {
        const std::uint8_t* p = records->data();
        const std::uint8_t* end = p + records->size();
        // The end is tested once a record and not for each field. That holds because MakeRecords
        // writes whole records only.
        while (p < end) {
            Object object;
            object.id = Next<int>(p);
            object.size = Next<float>(p);
            object.isOn = Next<bool>(p);
            object.kind = Next<short>(p);
            object.place = Next<engine::Vector3>(p);
            object.turn = Next<engine::Quaternion>(p);
            object.color = Next<engine::Color>(p);
            // A string is stored as a short with its length and then its characters: "record"
            // takes 2 + 6 = 8 bytes. The length must not be negative, as the cast would turn it
            // into a huge size.
            auto length = static_cast<std::size_t>(Next<short>(p));
            object.name = std::string(reinterpret_cast<const char*>(p), length);
            p += length;
            benchmark::DoNotOptimize(object);
        }
    }
    // Counted the same way as in ReadThroughStream, so the bytes per second of both can be set
    // side by side.
    state.SetBytesProcessed(static_cast<std::int64_t>(state.iterations() * records->size()));
}
BENCHMARK(ReadThroughPointer)->Arg(200'000)->Arg(100'000'000)->Unit(benchmark::kMicrosecond);

}  // namespace
