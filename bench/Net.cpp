// uses: net/wire

#include <atomic>
#include <thread>

#include <benchmark/benchmark.h>
#include <sys/socket.h>
#include <unistd.h>

#include "net/wire/ByteBuffer.h"
#include "net/wire/FrameReader.h"
#include "net/wire/MessageParser.h"

namespace {

using namespace net;

// Builds one long run of frames in memory, then times taking it in by three ways: received from a
// socket and thrown away, received and decoded, and decoded straight from memory. The first shows
// what the socket alone costs, so the other two can be set against it. Stream keeps the bytes for
// the whole process, FromSocket sends them from a second thread, and Decode turns what a
// FrameReader holds into values. Report gives the three the same two rates, bytes and values a
// second.
constexpr int kMessages = 100'000;

/// What a busy scene sends: who moves where, with a name and a few numbers.
const PoolFirstTypeCC& Table() {
    using namespace PoolTypeCodes;
    // The order of the fields has to be the order in which Stream writes them, and the key 7 the
    // number it gives to MakeFrame.
    static const PoolFirstTypeCC table(
        {{7, {{"", Int}, {"", Long}, {"", Short}, {"", Float}, {"", Float}, {"", String}, {"", List, 0, Int}}}});
    return table;
}

const core::Bytes& Stream() {
    static const core::Bytes stream = [] {
        core::Bytes all;
        ByteBuffer body(false, true);
        for (int i = 0; i < kMessages; ++i) {
            // The body is used again for the next message, so it has to be emptied first or each
            // frame would also carry those before it.
            body.Reset();
            body.WriteInt(i);
            // LL makes the product 64 bits wide: the last message has 99,999 * 1,000,000, far
            // above what an int holds.
            body.WriteLong(i * 1'000'000LL);
            body.WriteShort(i);
            body.WriteFloat(1.5f);
            body.WriteFloat(-1.5f);
            body.WriteBigString("a player");
            // A list is its length and then its entries, here 0, 50 and so on up to 350.
            body.WriteInt(8);
            for (int k = 0; k < 8; ++k) body.WriteInt(k * 50);
            core::Bytes frame = MakeFrame(7, body.Bytes());
            all.insert(all.end(), frame.begin(), frame.end());
        }
        return all;
    }();
    return stream;
}

std::size_t CountValues(const MessageData& values) {
    return values.IntValues.size() + values.FloatValues.size() + values.StringValues.size() + values.UIntValues.size();
}

/// Cuts and decodes all that has come.
std::size_t Decode(FrameReader& frames, MessageData& values) {
    std::size_t count = 0;
    while (auto content = frames.Next()) {
        ByteReader body(*content);
        // Parse needs the type number, which comes after an int that isn't used here. ReadShort is
        // done before Parse is entered, so Parse goes on right behind it.
        body.ReadInt();
        MessageParser::Parse(body, body.ReadShort(), &Table(), values);
        frames.Drop();
    }
    // Values of the frames cut in this call pile up until here. Without the Reset the next call
    // would count them again.
    count = CountValues(values);
    values.Reset();
    return count;
}

/// Gives `take` a socket from which the whole stream comes.
template <class Take>
void FromSocket(Take take) {
    int ends[2];
    if (socketpair(AF_UNIX, SOCK_STREAM, 0, ends) != 0) return;
    std::thread writer([end = ends[0]] {
        for (std::size_t sent = 0; sent < Stream().size();)
            sent += static_cast<std::size_t>(send(end, Stream().data() + sent, Stream().size() - sent, 0));
        // Closing this end makes recv return 0 at the other, which is how the readers learn that
        // the stream is over.
        close(end);
    });
    // The reader has to run before the join: a socket holds only so much, and the writer waits in
    // send until somebody takes it.
    take(ends[1]);
    writer.join();
    close(ends[1]);
}

void Report(benchmark::State& state, std::size_t values) {
    state.SetBytesProcessed(static_cast<std::int64_t>(state.iterations() * Stream().size()));
    // kIsRate divides the number by the time that was measured.
    state.counters["values"] = benchmark::Counter(static_cast<double>(values), benchmark::Counter::kIsRate);
}

void SocketCopyOnly(benchmark::State& state) {
    // Nothing is decoded here, so the number of values is worked out: 100,000 messages of 17 make
    // 1.7 million a round.
    constexpr std::size_t kValuesOfOne = 17;
    core::Bytes buffer(1 << 17);
    // The first call builds the stream, which mustn't fall into the timed loop.
    Stream();
    for (auto _ : state)
        FromSocket([&](int socket) {
            while (recv(socket, buffer.data(), buffer.size(), 0) > 0) {
            }
        });
    Report(state, static_cast<std::size_t>(state.iterations()) * kMessages * kValuesOfOne);
}
// A second thread does the sending, so the time of the clock counts and not that of this thread's
// processor use.
BENCHMARK(SocketCopyOnly)->UseRealTime();

void SocketAndDecode(benchmark::State& state) {
    std::size_t count = 0;
    Stream();
    for (auto _ : state)
        FromSocket([&](int socket) {
            // The reader lives for one round, as each round has a stream of its own that starts
            // with a whole frame.
            FrameReader frames;
            MessageData values;
            while (true) {
                std::span<std::uint8_t> space = frames.Space();
                ssize_t size = recv(socket, space.data(), space.size(), 0);
                if (size <= 0) break;
                frames.Add(static_cast<std::size_t>(size));
                count += Decode(frames, values);
            }
        });
    Report(state, count);
}
BENCHMARK(SocketAndDecode)->UseRealTime();

void DecodeOnly(benchmark::State& state) {
    std::size_t count = 0;
    MessageData values;
    for (auto _ : state) {
        FrameReader frames;
        for (std::span<const std::uint8_t> rest = Stream(); !rest.empty();) {
            std::span<std::uint8_t> space = frames.Space();
            // The reader's space sets the size of a piece, and the last piece is what is left.
            std::size_t size = std::min(space.size(), rest.size());
            std::copy_n(rest.begin(), size, space.begin());
            frames.Add(size);
            rest = rest.subspan(size);
            count += Decode(frames, values);
        }
    }
    Report(state, count);
}
BENCHMARK(DecodeOnly);

}  // namespace
