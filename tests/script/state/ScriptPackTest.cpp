#include <filesystem>

#include <gmock/gmock.h>

#include "client/global/CPUUseManager.h"
#include "engine/files/File.h"
#include "engine/log/Log.h"
#include "engine/scene/Frame.h"
#include "engine/scene/Node.h"
#include "script/state/LuaUnpackTask.h"
#include "script/state/Lz4Codec.h"
#include "script/state/PackStreamIO.h"

namespace script {
namespace {

using testing::ElementsAre;
namespace fs = std::filesystem;
namespace File = engine::File;
using namespace std::string_literals;

core::Bytes BytesOf(const std::string& text) {
    return {text.begin(), text.end()};
}

class ScriptPackTest : public testing::Test {
protected:
    ScriptPackTest() {
        fs::remove_all("pack");
        fs::create_directories("pack");
        engine::Log::SetEnabled(false);
    }
    ~ScriptPackTest() override { core::WorkerGroup::JoinAbandoned(10); }

    /// A pack with one file, laid by hand.
    static std::string Pack(const std::string& folder, const std::string& name, int rawLength,
                            const std::string& data) {
        const auto text = [](const std::string& s) { return "\0"s + static_cast<char>(s.size()) + s; };
        const auto number = [](std::size_t n) { return "\0\0"s + static_cast<char>(n >> 8) + static_cast<char>(n); };
        return "\0\0\0\1"s + text(folder) + text(name) + number(rawLength) + number(data.size()) + data;
    }
    static std::string Message(const auto& call) {
        try {
            call();
        } catch (const std::exception& error) {
            return error.what();
        }
        return "";
    }
};

TEST_F(ScriptPackTest, PacksComeBackWholeAndAreAlwaysTheSame) {
    const std::string big(4 << 20, 'x');
    File::Write("pack/in/b.lua", "return 'b'");
    File::Write("pack/in/Scripts/a-b.lua", big);
    File::Write("pack/in/Scripts/a/empty.lua", "");
    File::Write("pack/in/Scripts/名.lua", "\x01\x02\x03");
    ScriptPackFile::Pack("pack/in/", "pack/p.zip", 9);

    ScriptPackReader pack("pack/p.zip");
    std::vector<std::string> keys;
    for (const PackEntry& entry : pack.Entries()) keys.push_back(entry.Key());
    EXPECT_THAT(keys, ElementsAre("/Scripts/a-b.lua", "/Scripts/a/empty.lua", "/Scripts/名.lua", "/b.lua"));
    EXPECT_LT(fs::file_size("pack/p.zip"), 40'000u);

    for (const bool threaded : {false, true}) {
        const std::string out = threaded ? "pack/threads" : "pack/plain/";
        ASSERT_TRUE(ScriptPackFile::UnpackToFolder("pack/p.zip", out, threaded));
        EXPECT_EQ(File::ReadText(out + "/Scripts/a-b.lua"), big);
        EXPECT_EQ(File::ReadText(out + "/Scripts/a/empty.lua"), "");
        ScriptPackFile::Pack(out, "pack/again.zip", 9);
        EXPECT_EQ(File::ReadBytes("pack/again.zip"), File::ReadBytes("pack/p.zip"));
    }
}

TEST_F(ScriptPackTest, TheLayoutIsFixed) {
    File::Write("pack/p.zip", Pack("/Scripts/ui", "a.lua", 5, "plain"));
    ScriptPackReader pack("pack/p.zip");
    EXPECT_EQ(pack.ReadFile(pack.Entries()[0]), BytesOf("plain")) << "a file may be stored as it is";

    ScriptPackWriter writer("pack/copy.zip", 1);
    writer.Add(pack.Entries()[0], pack.ReadStored(pack.Entries()[0]));
    EXPECT_FALSE(fs::exists("pack/copy.zip"));
    writer.Finish();
    EXPECT_EQ(File::ReadText("pack/copy.zip"), File::ReadText("pack/p.zip"));

    std::istringstream number("\0\0\1\2\0\0\1\2"s);
    EXPECT_EQ(PackStreamIO::ReadInt32(number), 258);
    EXPECT_EQ(PackStreamIO::ReadInt32(number, true), 33619968);
    EXPECT_THROW(PackStreamIO::ReadUInt16(number), engine::DataError);
    EXPECT_THROW(PackStreamIO::WriteString(std::cout, std::string(70'000, 'x')), engine::DataError);
}

TEST_F(ScriptPackTest, BlocksAreFoundAmongOtherBytes) {
    const core::Bytes text = BytesOf("to be or not to be or not to be or not to be");
    core::Bytes packed = *Lz4Codec::Compress(text);
    EXPECT_LT(packed.size(), text.size());
    const std::size_t size = packed.size();
    packed.resize(size + 100, 7);
    EXPECT_EQ(Lz4Codec::Decompress(packed), text);
    EXPECT_EQ(Lz4Codec::Decompress(std::span(packed).first(size - 1)), std::nullopt);
    packed[3] = 0x70;  // a length of almost two gigabytes
    EXPECT_EQ(Lz4Codec::Decompress(packed), std::nullopt);
    EXPECT_EQ(Lz4Codec::Compress({}), std::nullopt);
}

TEST_F(ScriptPackTest, BrokenPacksChangeNothing) {
    const std::string good = Pack("/a", "b.lua", 5, "plain");
    const std::pair<std::string, std::string> cases[] = {
        {"", "ends too early"},
        {good.substr(0, 20), "ends too early"},
        {good.substr(0, good.size() - 1), "broken at /a/b.lua"},
        {"\x7F" + good.substr(1), "is no script pack"},
        {"\xFF" + good.substr(1), "is no script pack"},
        {Pack("/a", "b.lua", 6, "plain"), "can't unpack /a/b.lua"},
        {Pack("/../a", "b.lua", 5, "plain"), "outside its folder"},
        {Pack("", "../b.lua", 5, "plain"), "outside its folder"},
        {Pack("//a", "b.lua", 5, "plain"), "outside its folder"},
    };
    for (const auto& [bytes, message] : cases) {
        File::Write("pack/p.zip", bytes);
        for (const bool threaded : {false, true})
            EXPECT_THAT(Message([&] { ScriptPackFile::UnpackToFolder("pack/p.zip", "pack/out", threaded); }),
                        testing::HasSubstr(message));
        EXPECT_FALSE(fs::exists("pack/out"));
        EXPECT_FALSE(fs::exists("pack/b.lua"));
    }
    EXPECT_THROW(ScriptPackFile::UnpackToFolder("pack/none.zip", "pack/out", true), engine::FileError);
    EXPECT_FALSE(LuaUnPackThreadMgr::IsRunning());
}

TEST_F(ScriptPackTest, AFailedWriteIsTold) {
    File::Write("pack/p.zip", Pack("/a", "b.lua", 5, "plain"));
    File::Write("pack/out/a", "a file where the folder should be");
    EXPECT_FALSE(ScriptPackFile::UnpackToFolder("pack/p.zip", "pack/out", true));
    EXPECT_THROW(ScriptPackFile::UnpackToFolder("pack/p.zip", "pack/out", false), engine::FileError);
    EXPECT_TRUE(ScriptPackFile::UnpackToFolder("pack/p.zip", "pack/other", true)) << "the next one isn't blocked";

    LuaUnPackThreadMgr running;
    EXPECT_FALSE(ScriptPackFile::UnpackToFolder("pack/p.zip", "pack/other", true));
    EXPECT_TRUE(ScriptPackFile::UnpackToFolder("pack/p.zip", "pack/other", false));
}

TEST_F(ScriptPackTest, TheTaskTellsItsEndOnce) {
    engine::Create<engine::Node>("Root")->AddComponent<client::CPUUseManager>()->StartRun();
    File::Write("pack/p.zip", Pack("/a", "b.lua", 5, "plain"));
    std::vector<int> ends;
    const auto note = [&](bool success) { ends.push_back(success); };
    for (const bool threaded : {true, false}) {
        LuaUnPackThreadMgr::UseThreads = threaded;
        const std::string out = "pack/task" + std::to_string(threaded);
        LuaUnpackTask::Schedule("pack/p.zip", out, note);
        LuaUnpackTask::Schedule("pack/none.zip", out, note);
        EXPECT_THAT(ends, ElementsAre());
        for (int i = 0; i < 3; ++i) engine::Frame::Run();
        EXPECT_THAT(ends, ElementsAre(1, 0));
        EXPECT_EQ(File::ReadText(out + "/a/b.lua"), "plain");
        ends.clear();
    }
    LuaUnPackThreadMgr::UseThreads = true;
    LuaUnPackThreadMgr running;
    LuaUnpackTask::Schedule("pack/p.zip", "pack/refused", note);
    EXPECT_THAT(ends, ElementsAre(0));
    engine::Frame::Clear();
}

}  // namespace
}  // namespace script
