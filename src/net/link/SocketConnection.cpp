/*
 * Steers one server connection from the main thread and decodes its frames on the thread of its
 * ServerLine. A frame goes through Decode into an Arrival and from there into the shared
 * NetShared::Inbox, which SingletonUpdate empties towards the scripts and handlers. When the inbox
 * refuses an arrival, the line holds the frame back until SingletonUpdate has made room and calls
 * Resume. Look turns changes of the line's stage into flags, and SingletonUpdate turns the flags
 * into events, so that events are raised in the frame step only.
 */
#include "net/link/SocketConnection.h"

#include <algorithm>
#include <utility>

#include "client/config/BuildConfig.h"
#include "client/global/GlobalEvent.h"
#include "client/log/CLog.h"
#include "core/service/Provided.h"
#include "engine/host/Device.h"
#include "engine/log/Log.h"
#include "engine/objects/Guard.h"
#include "net/link/MessageReceiver.h"
#include "net/link/SocketSystem.h"
#include "net/wire/FrameReader.h"
#include "net/wire/MessageParser.h"
#include "net/wire/Messages.h"
#include "net/wire/NetShared.h"

namespace net {

using client::BuildConfig;
using client::CLog;
using client::GlobalEventManager;
using client::GlobalEventName;

namespace {

/// Ends the read filter.
constexpr int kAllMessagesAgain = -1107;
/// Only the message table may be longer without a word in the log.
constexpr std::size_t kUsualLength = 102400;

// Repeated on each frame step, so a changed setting reaches the inbox; Decode copies the switches
// from there.
void SetSwitches() {
    NetShared::Inbox.SetSwitches(BuildConfig::UseLongByte, BuildConfig::UseProtoStringByteBuff);
}

// The values are reset only after the receiver has returned. If it throws, they stay and are
// offered again on the next frame step, before anything new is taken from the inbox.
void GiveValuesToScripts() {
    MessageData& data = NetShared::SocketData;
    if (data.IsEmpty()) NetShared::Inbox.Take(data);
    if (data.IsEmpty()) return;
    engine::Guard("ReceiveSocketMessage", [&] {
        core::Ask<MessageReceiver>().ReceiveSocketMessage(data);
        data.Reset();
    });
}

void Raise(const char* event, const engine::Value& argument) {
    if (!GlobalEventManager::Instance) return;
    engine::Guard(event, [&] { GlobalEventManager::Instance->DispatchEvent(event, argument); });
}

}  // namespace

void SocketConnection::F_Connect(const std::string& host, int port, bool flagA, bool flagB) {
    auto name = [](bool flag) { return flag ? "True" : "False"; };
    std::string rest = ":" + std::to_string(port) + name(flagA) + name(flagB);
    if (host.empty()) return CLog::Info("ByteSocket F_Connect null " + rest);
    CLog::Info("ByteSocket F_Connect " + host + rest);

    // A line stays here even when it is over, until F_Close removes it.
    if (line_) {
        Look();
        // A line that is still connecting counts as an error too, and the next SingletonUpdate
        // closes it.
        if (line_->GetStage() != ServerLine::Stage::Connected) return SetError(eSocketUnreachable);
        connectedPending_ = true;
        hasError_ = false;
        return;
    }
    SetSwitches();
    // Must match the stage a new line starts in, or Look would miss its first change.
    seenStage_ = ServerLine::Stage::Connecting;
    connecting_ = true;
    hasError_ = false;
    errorCode_ = 0;
    try {
        // Each line gets its own Arrival, so nothing half delivered passes from an old line to a
        // new one. It is shared because std::function needs a copyable callable, which the
        // unique_ptr inside Arrival would prevent.
        line_ = std::make_unique<ServerLine>(
            host, port,
            [this, arrival = std::make_shared<Arrival>()](auto content) { return TakeFrame(content, *arrival); },
            isMain_ ? s_greetingLimit : std::chrono::milliseconds());
    } catch (const std::exception& error) {
        CLog::Error(error.what());
        auto* socketError = dynamic_cast<const SocketError*>(&error);
        SetError(socketError ? socketError->code : eSocketRefused);
    }
}

bool SocketConnection::F_ConnectState() {
    Look();
    return connecting_ = line_ && line_->GetStage() == ServerLine::Stage::Connected;
}

bool SocketConnection::IsConnecting() {
    Look();
    return connecting_;
}

bool SocketConnection::F_Send(int messageId) {
    if (!line_ || line_->GetStage() != ServerLine::Stage::Connected) {
        engine::Log::Info("发送协议失败，设置error标志位，以便抛出socketerror事件");
        SetError(eSocketUnreachable);
        return false;
    }
    if (!engine::Device::HasNetwork()) {
        engine::Log::Info("net work unreachable");
        F_Close(true);
        // Set directly: F_Close(true) has already raised hasError_, so SetError would keep the old
        // code.
        errorCode_ = eSocketUnreachable;
        return false;
    }
    // The line logs the note once the last byte is with the system; an empty one is skipped.
    std::string note = logLevel > 2 ? "socketlog sened pid:" + std::to_string(messageId) : "";
    line_->Send(MakeFrame(messageId, NetShared::WriteBuffer.Bytes()), std::move(note));
    return true;
}

bool SocketConnection::SendBytes(core::Bytes bytes) {
    if (!line_ || line_->GetStage() != ServerLine::Stage::Connected) return false;
    line_->Send(std::move(bytes));
    return true;
}

// Without a line nothing happens, even where an error is asked for.
void SocketConnection::F_Close(bool setError) {
    if (!line_) return;
    if (line_->GetStage() == ServerLine::Stage::Connected) engine::Log::Warning("关闭socket");
    // Joins the line's thread, so TakeFrame can't run for this line afterwards.
    line_.reset();
    connecting_ = connectedPending_ = false;
    hasError_ = setError;
}

// Locked because IsWanted reads the filter on the line's thread.
void SocketConnection::setReadMsg(std::optional<std::vector<int>> ids) {
    std::lock_guard lock(mutex_);
    readFilter_ = std::move(ids);
}

// If Look has noted 10054 and an F_Send then fails with 10051, the event still carries 10054.
void SocketConnection::SetError(int code) {
    // What follows from a loss isn't its reason.
    if (!std::exchange(hasError_, true)) errorCode_ = code;
}

void SocketConnection::Look() {
    if (!line_ || line_->GetStage() == seenStage_) return;
    // The line may have connected and ended between two looks. HasConnected still tells, so both
    // the connect event and the error event follow.
    if (seenStage_ == ServerLine::Stage::Connecting) {
        connecting_ = false;
        connectedPending_ = line_->HasConnected();
        if (connectedPending_) {
            // An F_Send that came too early may have set an error, which the new connection makes
            // void.
            hasError_ = false;
            engine::Log::Info("ConnectCallback True");
        }
    }
    seenStage_ = line_->GetStage();
    if (seenStage_ == ServerLine::Stage::Over) SetError(line_->ErrorCode());
}

void SocketConnection::SingletonUpdate() {
    // First, so that all that came before the line's end is delivered before its event.
    Look();
    SetSwitches();
    GiveValuesToScripts();
    // After the inbox was emptied, so that a frame held back has a chance to fit.
    if (line_) line_->Resume();

    // The flag is cleared before the event, so a handler that calls F_Connect can set it again for
    // the next frame step.
    if (std::exchange(connectedPending_, false))
        Raise(isMain_ ? GlobalEventName::SocketConnect : GlobalEventName::CrossServerConnect, {});
    MessageParser::Dispatch(NetShared::Inbox.TakeMessages());
    // Checked after the handlers, so that an F_Send that fails in one of them is reported in the
    // same step.
    if (hasError_) {
        int code = errorCode_;
        // The old line is gone before the event is raised, so its handler can call F_Connect and
        // get a new one.
        F_Close(false);
        // F_Close returns early without a line, as after a failed F_Connect, and would leave the
        // flag set.
        hasError_ = false;
        engine::Log::Info("SocketError  m_errorMsg = " + std::to_string(code));
        Raise(isMain_ ? GlobalEventName::SocketError : GlobalEventName::CrossServerConnectError, code);
    }
}

bool SocketConnection::TakeFrame(std::span<const std::uint8_t> content, Arrival& arrival) {
    // A frame that was refused comes again with the same content; its decoded form is still in the
    // arrival.
    if (!arrival.isWaiting) Decode(content, arrival);
    // A frame that left neither a message nor values, such as an ignored one, counts as taken.
    // Otherwise the line would offer it for ever.
    bool isTaken = arrival.message ? NetShared::Inbox.Add(*arrival.message)
                                   : arrival.values.IsEmpty() || NetShared::Inbox.Add(arrival.values);
    // Only on the first offer, or a full inbox would fill the log with each new try.
    if (logLevel >= 2 && !arrival.isWaiting) {
        if (!isTaken) CLog::Info("socketlog pooldata full 1");
        if (isTaken && NetShared::Inbox.IsFull()) CLog::Info("socketlog pooldata full 2");
    }
    arrival.isWaiting = !isTaken;
    return isTaken;
}

void SocketConnection::Decode(std::span<const std::uint8_t> content, Arrival& arrival) {
    arrival.message = nullptr;
    arrival.values.Reset();
    NetShared::Inbox.CopySwitches(arrival.values);
    // Outside the try block, so that the error log can name it; 0 there means that it failed
    // before the id was read.
    int id = 0;
    try {
        ByteReader body(content);
        body.ReadInt();
        body.Require(2);
        id = body.ReadShort();
        if (content.size() > kUsualLength && id != MessageVersion::kId)
            engine::Log::Error("RecvLenError m_RecvMsgBodyLen:" + std::to_string(content.size()) +
                               " pid:" + std::to_string(id));
        if (logLevel >= 1) CLog::Info("socketlog recv proto " + std::to_string(id));
        if (!IsWanted(id)) return engine::Log::Warning("主动忽略协议，id:" + std::to_string(id));
        arrival.message = MessageParser::Parse(body, id, MessageParser::Table().get(), arrival.values);
    } catch (const std::exception& error) {
        // Drops what was read before the failure. The frame then counts as taken, so one
        // unreadable message doesn't stop those behind it.
        arrival.values.Reset();
        engine::Log::Error("消息解析过程中出现问题，消息id为:" + std::to_string(id) + "错误细节为" + error.what());
    }
}

// With a filter of 5 and 9, message 7 is refused. -1107 passes whatever the filter holds, because
// it removes it first.
bool SocketConnection::IsWanted(int messageId) {
    std::lock_guard lock(mutex_);
    if (messageId == kAllMessagesAgain) readFilter_.reset();
    return !readFilter_ || std::find(readFilter_->begin(), readFilter_->end(), messageId) != readFilter_->end();
}

}  // namespace net
