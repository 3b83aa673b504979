/*
 * Decodes queued files of packed messages in the background. SingletonUpdate starts a thread for
 * the front file once the former one is joined and its batch taken; Run fills NetShared::HttpData
 * and sets s_isDone to say that it can be joined. Only the main thread touches the queue, so it
 * has no lock.
 */
#include "net/wire/ThreadedMessageParser.h"

#include <atomic>
#include <deque>
#include <thread>

#include <sys/resource.h>
#include <unistd.h>

#include "engine/log/Error.h"
#include "engine/log/Log.h"
#include "net/wire/MessageParser.h"
#include "net/wire/NetShared.h"

namespace net::ThreadedMessageParser {
namespace {

constexpr int kMostElements = 99'999'999;

struct File {
    core::Bytes bytes;
    bool littleEndian;
    int callbackId;
};
std::deque<File> s_queue;
std::thread s_thread;
std::atomic<bool> s_isDone, s_isStopping;

void ReadMessages(const File& file, HttpMessageData& batch) {
    // Holding the pointer keeps this table alive for the whole file.
    std::shared_ptr<const PoolFirstTypeCC> table = MessageParser::Table();
    ByteReader body(file.bytes, file.littleEndian);
    // A stop takes effect between two messages and leaves the batch incomplete; Stop resets it
    // after the join.
    while (body.Remaining() > 0 && !s_isStopping) {
        body.Require(4);
        body.ReadInt();  // length and reserved value of the frame that it was
        body.ReadInt();
        body.Require(2);
        int id = body.ReadShort();
        if (id == 0) throw engine::DataError("a message without an id");
        if (auto message = MessageParser::Parse(body, id, table.get(), batch.values, kMostElements))
            batch.messages.push_back(std::move(*message));
    }
}

void Run(File file) {
    setpriority(PRIO_PROCESS, static_cast<id_t>(gettid()), 5);
    HttpMessageData& batch = NetShared::HttpData;
    try {
        ReadMessages(file, batch);
        batch.callbackId = file.callbackId;
        batch.ready = true;
    } catch (const std::exception& error) {
        engine::Log::Error(std::string("error data format: ") + error.what());
        // Also drops the messages that were decoded before the error.
        batch.Reset();
    }
    s_isDone = true;
}

}  // namespace

void Enqueue(core::Bytes file, bool littleEndian, int callbackId) {
    s_queue.push_back({std::move(file), littleEndian, callbackId});
}

void SingletonUpdate() {
    if (s_thread.joinable()) {
        // Joining now would hold up the frame until the file is read.
        if (!s_isDone) return;
        s_thread.join();
    }
    // Run adds to the one shared batch, so an untaken batch holds the next file back.
    if (s_queue.empty() || NetShared::HttpData.ready) return;
    s_isDone = false;
    s_thread = std::thread(Run, std::move(s_queue.front()));
    s_queue.pop_front();
}

void Stop() {
    s_queue.clear();
    // Set before the join to cut the loop short, cleared after it so that later files are read.
    s_isStopping = true;
    if (s_thread.joinable()) s_thread.join();
    s_isStopping = false;
    NetShared::HttpData.Reset();
}

}  // namespace net::ThreadedMessageParser
