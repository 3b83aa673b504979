/*
 * Checks what players, scripts and the server notice when voice messages are recorded, sent and
 * played. A scripted service takes the place of the real one: a test sets the code that its calls
 * return and the one event that its next poll reports. The fixture gathers game events, sent
 * messages and script callbacks as lines of text, and each call of Heard runs one round and hands
 * over the lines so far. The tests then compare these lines, so both their wording and their order
 * matter.
 */
#include <functional>

#include "client/config/BuildConfig.h"
#include "client/events/TimerManager.h"
#include "client/global/GlobalEvent.h"
#include "media/voice/SimulatedVoiceBackend.h"
#include "media/voice/VoiceChatSdk.h"
#include "media/voice/VoiceManager.h"
#include "net/wire/MessageSender.h"
#include "net/wire/Messages.h"
#include "net/wire/NetShared.h"
#include "net/wire/ProtoStream.h"
#include "script/calls/CallsFixture.h"
#include "script/calls/LuaCallbackQueue.h"

namespace media {
namespace {

using testing::ElementsAre;

/// Answers with the codes that a test gives it, and says nothing by itself.
class Service : public VoiceChatSdk {
public:
    // The comma keeps the argument and then returns the code. Authorize adds the key after a
    // blank, so `account` shows that both calls came, and in which order.
    int Start(const std::string& appId, const std::string&) override { return account = appId, code; }
    int Authorize(const std::string&, const std::string&, const std::string& key) override {
        return account += " " + key, code;
    }
    int End() override { return code; }
    void Poll(Events& events) override {
        // The event is taken out before it runs, so it is told once, and an event may itself set
        // the next one.
        if (const auto event = std::exchange(next, {})) event(events);
    }
    int SetMaxLength(int) override { return code; }
    int StartRecording(const std::string& path, const Languages&) override { return file = path, code; }
    int StopRecording() override { return code; }
    int CancelRecording() override { return code; }
    int Upload(const std::string&) override { return code; }
    // The manager picks the path. Tests hand it back in their events, because that is how a result
    // is matched to its request.
    int Download(const std::string&, const std::string& path) override { return ++downloads, file = path, code; }
    int ConvertToText(const std::string&, const Languages&) override { return code; }
    int Play(const std::string&) override { return code; }
    int StopPlaying() override { return code; }
    // One short of 3000, so that cutting to whole seconds gives 2 where rounding would give 3.
    int Milliseconds(const std::string&) override { return 2999; }
    int MicrophoneLevel() override { return 0; }
    int SetMicrophoneVolume(int) override { return code; }
    int SetPaused(bool) override { return code; }

    // Setting another code makes later calls fail at once; the length and the microphone level
    // don't depend on it.
    int code = kDone, downloads = 0;
    std::string account, file;
    std::function<void(Events&)> next;

private:
    core::Provided<VoiceChatSdk> provided_{*this};
};

/// All that scripts, players and the server hear of voice messages.
class VoiceManagerTest : public script::CallsFixture, public net::MessageSender {
protected:
    VoiceManagerTest() {
        // The manager already exists here, but takes the id and the key only in InitVoice, so they
        // have to be set before that call.
        client::BuildConfig::CachePersistentDataPath = "data";
        client::BuildConfig::BuildArgs = {{"voice_app_id", "1234567890"}, {"voice_auth_key", "key"}};
        client::GlobalEventManager::Instance = std::make_shared<client::GlobalEventManager>();
        for (const char* name : {"PlayVoiceSuccess", "StopPlayVoice"})
            client::GlobalEventManager::Instance->AddEventHandler(
                name, [this, name](const engine::Value& url) { heard.push_back(name + (" " + url.AsText())); });
        // Stands in for the script side: six buffers for each kind of argument, and a function
        // that takes the newest int out of the first int buffer and notes it. That int is the
        // callback number given to StartRecord.
        Run(R"(
            LuaCallBackMgr = {}
            for _, kind in ipairs{'int', 'uint', 'string', 'float', 'bool'} do
                for i = 0, 5 do LuaCallBackMgr['CallOnTouchDic_' .. kind .. 'Buffer' .. i] = {} end
            end
            function LuaCallBackMgr.CallOnVoiceDelegateList()
                note('callback', table.remove(LuaCallBackMgr.CallOnTouchDic_intBuffer0))
            end)");
        EXPECT_TRUE(manager.InitVoice({.openId = "me"}, 1));
    }
    // The handlers added above hold `this`, so they go with the fixture.
    ~VoiceManagerTest() override { client::GlobalEventManager::Instance = nullptr; }

    bool Send(int) override {
        net::ChatMessage message;
        // Reads the message back out of the shared write buffer, so the line shows what was really
        // written and not what the manager meant to send.
        net::ProtoStream stream(net::NetShared::WriteBuffer);
        message.Read(stream);
        heard.push_back("message " + std::to_string(message.durationSeconds) + " " + message.voiceUrl + " " +
                        message.voiceText + " " + std::to_string(message.requestTag) + " " +
                        std::to_string(message.requestId.ToLong()) + " " + std::to_string(message.requestExtra));
        return true;
    }
    std::vector<std::string> Heard() {
        // The order counts: the update lets the service report, the flush then runs the script
        // calls that this caused, and only after that are there notes to fetch. So a callback
        // stands behind the messages and events of its round.
        manager.SingletonUpdate(0, 0);
        script::LuaCallbackQueue::Flush();
        if (const std::string notes = Notes(); !notes.empty()) heard.push_back(notes);
        return std::exchange(heard, {});
    }

    // Declared before the manager, so it is there first and goes last.
    Service service;
    std::vector<std::string> heard;
    VoiceManager manager;
    core::Provided<net::MessageSender> provided{*this};
};

using Events = VoiceChatSdk::Events;

TEST_F(VoiceManagerTest, EveryRecordingIsAnswered) {
    EXPECT_EQ(service.account, "1234567890 key");
    const auto text = [](Events& events) { events.OnTextConverted(0, "u", "ahoy"); };
    const auto noText = [](Events& events) { events.OnTextConverted(9, "u", ""); };
    struct Case {
        const char* name;
        int code;
        const char *url, *text;
        // What the service reports in the second and third round, after the recognition in the
        // first.
        std::function<void(Events&)> then, atLast;
        bool isSent;
    };
    const auto uploaded = [&](Events& events) { events.OnUploaded(0, service.file, "u"); };
    const auto notUploaded = [&](Events& events) { events.OnUploaded(9, service.file, ""); };
    const Case cases[] = {{"at once", 0, "u", "ahoy", {}, {}, true},
                          {"the text comes later", 32777, "u", "", text, {}, true},
                          {"after an upload", 32775, "", "", uploaded, text, true},
                          {"without a text", 50012, "u", "", noText, {}, false},
                          {"without an upload", 50012, "", "", notUploaded, {}, false},
                          {"an unknown failure", 77, "", "", {}, {}, false}};
    for (const Case& each : cases) {
        // All cases share the url "u", so what is known of it from the case before has to go.
        manager.Backend().RemoveVoice("u");
        ASSERT_EQ(manager.StartRecord(7, {.value1 = 3, .value2 = 4, .value64 = {2, 1}}), 0);
        manager.StopRecord(true);
        manager.StopRecord(false);  // there is nothing to drop
        service.next = [&](Events& events) { events.OnRecognized(each.code, each.url, service.file, each.text); };
        std::vector<std::string> all;
        // Heard runs before `next` is set, so the first pass hears the recognition, the second
        // `then` and the third `atLast`. The empty function at the end leaves nothing over for the
        // next case.
        for (const auto& next : {each.then, each.atLast, std::function<void(Events&)>()}) {
            for (std::string& line : Heard()) all.push_back(std::move(line));
            service.next = next;
        }
        if (each.isSent)
            EXPECT_THAT(all, ElementsAre("message 2 u ahoy 3 4294967298 4", "callback 7")) << each.name;
        else
            EXPECT_THAT(all, ElementsAre("callback 7")) << each.name;
    }

    // Calls that fail at once.
    manager.StartRecord(8, {});
    // The code changes only inside the event, when the recording has long begun, so it is the
    // manager's next step that fails. The script must get its callback even so.
    service.next = [&](Events& events) {
        service.code = 5;
        events.OnRecognized(VoiceChatSdk::kNoText, "", service.file, "");
    };
    EXPECT_THAT(Heard(), ElementsAre("callback 8"));
    // A start that fails tells its caller by the return value and calls no script: of the two
    // starts with 9 only the second, whose stop fails, leads to a callback.
    EXPECT_EQ(manager.StartRecord(9, {}), 5);
    service.code = 0;
    manager.StartRecord(9, {});
    service.code = 5;
    manager.StopRecord(true);
    EXPECT_THAT(Heard(), ElementsAre("callback 9"));
    service.code = 0;

    // Cancelled ones, and those of before, mean nothing to later recordings.
    manager.StartRecord(10, {});
    manager.StopRecord(false);
    service.next = [&](Events& events) { events.OnRecognized(3, "", service.file, ""); };
    EXPECT_THAT(Heard(), ElementsAre());
    manager.StartRecord(11, {});
    const std::string forgotten = service.file;
    manager.ClearAllData();
    manager.StartRecord(12, {});
    // The result names the file of recording 11, which was cleared away, so it must not be taken
    // for an answer to 12.
    service.next = [&](Events& events) { events.OnRecognized(3, "", forgotten, ""); };
    EXPECT_THAT(Heard(), ElementsAre());
    service.next = [&](Events& events) { events.OnRecognized(3, "", service.file, ""); };
    EXPECT_THAT(Heard(), ElementsAre("callback 12"));
}

TEST_F(VoiceManagerTest, EveryMessageThatPlaysStopsOnce) {
    VoiceBackend& voices = manager.Backend();
    const auto fetched = [&](int code, const char* url) {
        service.next = [this, code, url](Events& events) { events.OnDownloaded(code, service.file, url); };
        return Heard();
    };
    const auto played = [&](const std::string& file) {
        service.next = [file](Events& events) { events.OnPlayed(0, file); };
        return Heard();
    };
    // An empty url fetches nothing, and the second call for "a" starts no second download, so the
    // count stays at 1. That call is told as a stop, yet "a" still plays once it has come.
    voices.PlayVoice("");
    voices.PlayVoice("a");
    voices.PlayVoice("a");
    EXPECT_EQ(service.downloads, 1);
    EXPECT_THAT(Heard(), ElementsAre("StopPlayVoice a"));
    EXPECT_THAT(fetched(0, "a"), ElementsAre("PlayVoiceSuccess a"));
    EXPECT_TRUE(voices.IsVoicePlaying("a"));
    EXPECT_EQ(voices.GetVoiceRecordTime("a"), 2);
    // The download of "b" overwrites `service.file`, and the late end of "a" needs the old path.
    const std::string first = service.file;
    voices.PlayVoice("b");
    EXPECT_THAT(fetched(0, "b"), ElementsAre("StopPlayVoice a", "PlayVoiceSuccess b"));
    EXPECT_THAT(played(first), ElementsAre()) << "the end of a comes late";
    EXPECT_THAT(played(service.file), ElementsAre("StopPlayVoice b"));
    EXPECT_EQ(voices.GetLastVoice(), "b");
    EXPECT_FALSE(voices.IsAnyVoicePlaying());

    // All is forgotten while one is heard: its end is told all the same.
    voices.PlayVoice("b");
    EXPECT_THAT(Heard(), ElementsAre("PlayVoiceSuccess b"));
    voices.ClearAllData();
    EXPECT_EQ(voices.GetLastVoice(), "");
    // The url was forgotten with the rest, so the line ends in a blank with nothing behind it.
    EXPECT_THAT(played(service.file), ElementsAre("StopPlayVoice "));

    // What can't be fetched or played stops too, and may be tried again.
    voices.PlayVoice("c");
    EXPECT_THAT(fetched(9, "c"), ElementsAre("StopPlayVoice c"));
    voices.PlayVoice("c");
    // One download for "a", one for "b" and two for "c", since a failed one is not remembered as
    // done.
    EXPECT_EQ(service.downloads, 4);
    EXPECT_THAT(fetched(0, "c"), ElementsAre("PlayVoiceSuccess c"));
    service.code = 9;
    voices.PlayVoice("a");
    voices.PlayVoice("d");
    // "c" is stopped by the call for "a"; "a" and "d" fail at once, and each is told as stopped by
    // itself.
    EXPECT_THAT(Heard(), ElementsAre("StopPlayVoice c", "StopPlayVoice a", "StopPlayVoice d"));
    EXPECT_FALSE(voices.IsAnyVoicePlaying());
}

TEST_F(VoiceManagerTest, ItWorksWithoutAService) {
    VoiceManager simulated(std::make_unique<SimulatedVoiceBackend>());
    EXPECT_TRUE(simulated.InitVoice({}, 9));
    EXPECT_EQ(simulated.StartRecord(0, {}), 0);
    simulated.StopRecord(true);
    client::TimerManager::Instance->SingletonUpdate(0, 0);
    // Heard updates the fixture's own manager and not this one. The lines still arrive, as both
    // use the same sender, events and script queue.
    EXPECT_THAT(Heard(), ElementsAre(testing::HasSubstr("hello test!!!1")));
    simulated.Backend().PlayVoice("a");
    simulated.Backend().StopVoice();
    EXPECT_THAT(Heard(), ElementsAre("PlayVoiceSuccess a", "StopPlayVoice a"));
}

}  // namespace
}  // namespace media
