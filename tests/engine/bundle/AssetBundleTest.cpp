/*
 * Builds small bundles in memory with BundleWriter and opens them again from a file, from bytes or
 * from a stream, in the foreground and through BundleLoad. The fixture gathers log messages in
 * logged_, because a failed load returns null and leaves its reason in the log. LoadTree turns
 * stored bytes into nodes, so that bundles can also hold scenes, and s_woken counts the Awake
 * calls of those nodes. Background loads finish while frames run, so those tests drive Frame::Run
 * themselves.
 */
#include <chrono>
#include <cstring>
#include <thread>

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "core/parallel/Waiting.h"
#include "engine/bundle/AssetBundle.h"
#include "engine/bundle/BundleLoad.h"
#include "engine/bundle/BundleWriter.h"
#include "engine/bundle/ReadStream.h"
#include "engine/bundle/Scenes.h"
#include "engine/bundle/TextAsset.h"
#include "engine/bundle/Types.h"
#include "engine/files/File.h"
#include "engine/log/Log.h"
#include "engine/scene/Frame.h"
#include "engine/scene/Node.h"

namespace engine {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using Bytes = std::vector<std::uint8_t>;

// Global because components are made by the engine and can't reach the fixture, whose constructor
// sets it back to zero for the next test.
int s_woken = 0;
class Waker : public Component {
    ENGINE_TYPE(Waker);

public:
    void Awake() override { ++s_woken; }
};
ENGINE_DEFINE(Waker, Component, "Test.Waker") {}

/// A node whose only child is the asset that its bytes name.
Object* LoadTree(const StoredAsset& asset) {
    Node* node = Create<Node>(asset.name);
    // The node goes under the template root before it gets its Waker. The scene test relies on
    // this: loading must wake nothing, and Awake may run only in the copies that become scenes.
    node->GetTransform().SetParent(&TemplateRoot());
    node->AddComponent<Waker>();
    // Two passes make two copies of the named asset. "login" with the bytes "lamp" therefore
    // becomes a node with two lamps, which makes three Wakers. Empty bytes end the nesting, and a
    // null from LoadAsset adds no child.
    for (int i = 0; i < 2 && !asset.bytes.empty(); ++i)
        if (Node* child = asset.bundle.LoadAsset<Node>(std::string(asset.bytes.begin(), asset.bytes.end())))
            child->Clone(&node->GetTransform());
    return node;
}

/// Claims more bytes than it gives, as a stream does that hides a part of its file.
class HidingStream : public ReadStream {
public:
    explicit HidingStream(Bytes bytes) : bytes_(std::move(bytes)) {}
    // Gives fewer bytes than asked for near the end and zero at the end, so a caller has to go by
    // the returned count and not by Length().
    std::size_t Read(std::span<std::uint8_t> into) override {
        if (isBroken) throw FileError("the disk is gone");
        std::size_t count = std::min(into.size(), bytes_.size() - place_);
        std::memcpy(into.data(), bytes_.data() + place_, count);
        place_ += count;
        return count;
    }
    void Seek(std::int64_t position) override { place_ = static_cast<std::size_t>(position); }
    std::int64_t Length() override { return static_cast<std::int64_t>(bytes_.size()) + 100; }

    // Looked at on each Read, so a test can open a bundle first and let the stream fail
    // afterwards.
    bool isBroken = false;

private:
    Bytes bytes_;
    std::size_t place_ = 0;
};

class AssetBundleTest : public testing::Test {
protected:
    AssetBundleTest() {
        RegisterBundleTypes();
        RegisterAssetLoader("tree", LoadTree);
        // The listener holds this, so it must be removed before the fixture is gone.
        listener_ = Log::AddListener([this](const Log::Message& message) { logged_ += message.text + "\n"; });
        s_woken = 0;
    }
    ~AssetBundleTest() override {
        // The listener goes last, so that messages logged by the two calls before it still find a
        // living logged_.
        BundleLoad::Stop();
        Frame::Clear();
        Log::RemoveListener(listener_);
    }
    // "b" is stored before "a", so stored order and alphabetical order differ. The text of "b"
    // starts with a UTF-8 byte order mark, which Text() is expected to leave out, and "a" is the
    // case of an asset without bytes.
    static Bytes Two() {
        BundleWriter writer;
        writer.Add("b", "text", "\xEF\xBB\xBFsecond 字");
        writer.Add("a", "text", "");
        return writer.Bytes();
    }
    template <class Ready>
    static void RunUntil(Ready ready) {
        // While ready() is false the comma expression runs one frame and yields false, which makes
        // Until ask again. A failed ASSERT leaves only this function, so the calling test goes on
        // to its own checks.
        ASSERT_TRUE(core::Until([&] { return ready() || (Frame::Run(), false); }));
    }

    std::string logged_;
    int listener_;
};

TEST_F(AssetBundleTest, TheWriterKeepsToItsFormat) {
    BundleWriter writer;
    writer.Add("n", "text", "xyz");
    const unsigned char expected[] = "ASSETS1\n\1\0\0\0\x11\0\0\0\1\0n\4\0text\3\0\0\0\0\0\0\0xyz";
    // sizeof also counts the null that ends the literal, hence the minus one.
    EXPECT_EQ(writer.Bytes(), Bytes(expected, expected + sizeof expected - 1));
    EXPECT_THROW(writer.Add("n", "text", ""), ArgumentError);
    EXPECT_THROW(writer.Add("", "text", ""), ArgumentError);
}

TEST_F(AssetBundleTest, GivesItsAssetsByNameAndInStoredOrder) {
    File::Write("two.bundle", Two());
    auto stream = std::make_shared<HidingStream>(Two());
    // The list is built before the first pass, so three bundles with the same asset names are open
    // at once and must not answer for one another.
    for (AssetBundle* bundle : {AssetBundle::LoadFromFile("two.bundle"), AssetBundle::LoadFromMemory(Two()),
                                AssetBundle::LoadFromStream(stream)}) {
        ASSERT_TRUE(bundle);
        EXPECT_THAT(bundle->AssetNames(), ElementsAre("b", "a"));
        TextAsset* text = bundle->LoadAsset<TextAsset>("b");
        ASSERT_TRUE(text);
        EXPECT_EQ(text->Text(), "second 字");
        EXPECT_EQ(text->name, "b");
        // Compares pointers: an asset that was loaded before is handed out again, not made a
        // second time.
        EXPECT_THAT(bundle->LoadAllAssets(), ElementsAre(text, bundle->LoadAsset("a")));
        // An unknown name and a wrong type both give null without a message, as the empty log
        // below confirms.
        EXPECT_FALSE(bundle->LoadAsset("c"));
        EXPECT_FALSE(bundle->LoadAsset<Node>("b"));
        DestroyImmediate(text);
        // The bundle must notice that its object was destroyed and make a new one.
        EXPECT_TRUE(bundle->LoadAsset("b"));
    }
    EXPECT_EQ(logged_, "");
    AssetBundle* bundle = AssetBundle::LoadFromStream(stream);
    // Opening has already succeeded, so the failure strikes when the bytes of the asset are
    // fetched. It ends in null and a message, not in an exception.
    stream->isBroken = true;
    EXPECT_FALSE(bundle->LoadAsset("b"));
    EXPECT_THAT(logged_, HasSubstr("the disk is gone"));
}

TEST_F(AssetBundleTest, UnloadsWithOrWithoutWhatWasMade) {
    for (bool withObjects : {false, true}) {
        Handle<AssetBundle> bundle = AssetBundle::LoadFromMemory(Two());
        Handle<TextAsset> text = bundle->LoadAsset<TextAsset>("b");
        bundle->Unload(withObjects);
        // The handle turns null because Unload destroys the bundle itself in both cases. The text
        // goes with it only when withObjects is true.
        EXPECT_FALSE(bundle);
        EXPECT_EQ(!text, withObjects);
    }
}

TEST_F(AssetBundleTest, RefusesDamagedBundlesWhereverTheyAreCutOrChanged) {
    const Bytes good = Two();
    for (std::size_t length = 0; length < good.size(); ++length)
        EXPECT_FALSE(AssetBundle::LoadFromMemory(Bytes(good.begin(), good.begin() + length))) << length;
    // The three dots stand for the three bytes of the byte order mark. Both strings are 13 bytes
    // long, so listEnd is where the asset bytes begin.
    std::size_t listEnd = good.size() - std::strlen("...second 字");
    for (std::size_t i = 0; i < listEnd; ++i) {
        for (int value : {0, 0x7F, 0xFF}) {
            Bytes bad = good;
            bad[i] = static_cast<std::uint8_t>(value);
            // Some changes still leave a readable bundle, so no refusal is expected here. What
            // counts is that neither opening nor loading crashes or throws.
            if (AssetBundle* bundle = AssetBundle::LoadFromMemory(bad)) bundle->LoadAllAssets();
        }
    }
    // BundleWriter throws on a repeated name, so the duplicate is made by hand. The search starts
    // at offset 16, where the first 'b' it meets is the stored name.
    Bytes twice = good;
    *std::find(twice.begin() + 16, twice.end(), 'b') = 'a';
    EXPECT_FALSE(AssetBundle::LoadFromMemory(twice));
    EXPECT_THAT(logged_, HasSubstr("a is there twice"));
    EXPECT_FALSE(AssetBundle::LoadFromFile("no such file"));
    EXPECT_FALSE(AssetBundle::LoadFromFile("."));
}

class Loading : public Component {
    ENGINE_TYPE(Loading);

public:
    // The load is taken by value, so the coroutine keeps it alive while it waits, even if the
    // caller passed a temporary. The string behind out must outlive the routine.
    Routine Run(std::shared_ptr<BundleLoad> load, std::string* out) {
        co_await load;
        *out = load->Bundle() ? load->Bundle()->LoadAsset<TextAsset>("b")->Text() : "none";
    }
};
ENGINE_DEFINE(Loading, Component, "Test.Loading") {}

TEST_F(AssetBundleTest, LoadsInTheBackground) {
    File::Write("two.bundle", Two());
    std::string fromFile, fromStream, missing;
    Node* node = Create<Node>();
    auto load = BundleLoad::FromFile("two.bundle");
    node->AddComponent<Loading>()->StartRoutine(node->GetComponent<Loading>()->Run(load, &fromFile));
    node->GetComponent<Loading>()->StartRoutine(
        node->GetComponent<Loading>()->Run(BundleLoad::FromStream(std::make_shared<HidingStream>(Two())), &fromStream));
    node->GetComponent<Loading>()->StartRoutine(
        node->GetComponent<Loading>()->Run(BundleLoad::FromFile("no such file"), &missing));
    // Gives the background work time to get ahead. The load still may not count as done, since no
    // frame has run to deliver its result.
    std::this_thread::sleep_for(std::chrono::milliseconds(20));
    EXPECT_FALSE(load->IsDone());
    EXPECT_FALSE(load->Bundle());
    // Waits for the load that was started last and then expects the other two to be finished as
    // well, so results have to arrive in the order of the requests.
    RunUntil([&] { return !missing.empty(); });
    EXPECT_EQ(fromFile, "second 字");
    EXPECT_EQ(fromStream, "second 字");
    EXPECT_EQ(missing, "none");
    EXPECT_EQ(load->Progress(), 1);
    EXPECT_THAT(logged_, HasSubstr("no such file"));

    std::size_t before = FindObjects<AssetBundle>().size();
    // Nobody keeps this load, so it must leave no bundle behind: the count grows by one, not by
    // two.
    BundleLoad::FromFile("two.bundle");
    auto last = BundleLoad::FromFile("two.bundle");
    RunUntil([&] { return last->IsDone(); });
    EXPECT_EQ(FindObjects<AssetBundle>().size(), before + 1);
}

TEST_F(AssetBundleTest, ScenesComeAndGoByName) {
    BundleWriter writer;
    writer.Add("login", "tree", "lamp");
    writer.Add("lamp", "tree", "");
    writer.Add("circle", "tree", "circle");
    writer.Add("odd", "unheard of", "");
    AssetBundle* bundle = AssetBundle::LoadFromMemory(writer.Bytes());
    // Loads "login" before "lamp" has had its turn, so an asset can refer to one stored after it.
    // "circle" names itself and must be stopped with a message instead of recursing without end.
    bundle->LoadAllAssets();
    EXPECT_THAT(logged_, HasSubstr("circle refers to itself"));
    EXPECT_THAT(logged_, HasSubstr("unheard of"));
    EXPECT_EQ(s_woken, 0);

    Handle<Node> scene = Scenes::Add("login");
    ASSERT_TRUE(scene);
    // One for "login" and one for each of its two lamps.
    EXPECT_EQ(s_woken, 3);
    EXPECT_TRUE(Node::Find("login/lamp"));
    EXPECT_EQ(Scenes::Find("login"), scene.Get());
    EXPECT_FALSE(Scenes::Add("login"));
    EXPECT_TRUE(Scenes::Unload("login"));
    EXPECT_FALSE(scene);
    EXPECT_FALSE(Scenes::Unload("login"));
    EXPECT_TRUE(Scenes::Add("login"));
    // Destroys the templates, but the scene is a copy and stays until it is unloaded by name.
    // After that "login" can't be added, because no bundle offers it.
    bundle->Unload(true);
    EXPECT_TRUE(Scenes::Unload("login"));
    EXPECT_FALSE(Scenes::Add("login"));
}

}  // namespace
}  // namespace engine
