/*
 * Tests files made of numbered blocks, using bytes laid out by hand. Header() and Block() build
 * such a file, Load() feeds it to a MapFile, and the tests look at the numbers that reached its
 * blocks and at the messages that were logged. They cover old, unknown and obsolete versions,
 * slots without a block, damaged and cut-off files, writing and copying. The last test covers the
 * registry that finds the creators of blocks by name or number.
 */
#include <gmock/gmock.h>

#include "core/log/Errors.h"
#include "core/stream/QelmarStream.h"
#include "data/block/DataBlockFile.h"
#include "data/block/DataBlockRegistry.h"
#include "data/table/Bytes.h"
#include "engine/log/Log.h"

namespace data {
namespace {

using core::QelmarStream;
using testing::HasSubstr;

// The order of registration sets the numbers: Road is 1, Unused 2 and Height 3, as the hand-made
// blocks below expect. Moving a member would break them.
struct MapKinds : DataBlockFactory {
    DataBlockId road = Register("Road"), unused = Register("Unused"), height = Register("Height");
};
const MapKinds kKinds;

/// Version 1 holds one number, version 2 a text and one number.
struct NumberBlock : DataBlock {
    // 2 is the version that gets written. With lastObsoleteVersion at 0, a stored version 0 is
    // refused as too old.
    explicit NumberBlock(const DataBlockId& kind) : DataBlock(2, kind) { lastObsoleteVersion = 0; }
    void VersionInitialization() override {
        AddReader(1, {this, &NumberBlock::ReadV1});
        AddReader(2, {this, &NumberBlock::ReadDefault});
    }
    void DataInitialization() override { number = -1; }
    // Refuses 13, so that a test can have a block fail although all its bytes are there.
    bool ReadV1(QelmarStream& stream) {
        number = stream.ReadInt();
        return number != 13;
    }
    // Also reads versions without a reader of their own, such as 9. The number lies behind the
    // text in the same form as in version 1, so ReadV1() finishes the work.
    bool ReadDefault(QelmarStream& stream) override {
        text = stream.ReadString();
        return ReadV1(stream);
    }
    bool WriteData(QelmarStream& stream) const override {
        stream.WriteString(text);
        stream.WriteInt(number);
        // A negative number makes the writing fail, after the bytes have already gone into the
        // stream.
        return number >= 0;
    }
    int number = 0;
    std::string text;
};

// Has no block for Unused, so that kind is known to the factory but not to the file. The two
// blocks are built by their initializers before the constructor adds them.
struct MapFile : DataBlockFile {
    explicit MapFile(std::string name = "Map") : DataBlockFile(std::move(name), 1001, kKinds) {
        AddBlock(road);
        AddBlock(height);
    }
    bool AcceptTypeId(std::int32_t storedTypeId) const override { return storedTypeId == 1001; }
    std::shared_ptr<NumberBlock> road = std::make_shared<NumberBlock>(kKinds.road),
                                 height = std::make_shared<NumberBlock>(kKinds.height);
};

// The last number, 77, comes back as userValue. Slots are counted from 0, so the highest kind, 3,
// needs 4 of them.
core::Bytes Header(std::uint32_t format, std::uint32_t slots, std::uint32_t typeId = 1001) {
    return Int(typeId) + Text("Map") + Int(format) + Int(slots) + Int(77);
}
// The leading 1 marks a filled slot; an empty one is the single byte 0 of kNone. The length is
// given apart from the data, so that a test can make the two disagree.
core::Bytes Block(std::uint32_t id, std::string_view name, std::uint32_t version, std::uint32_t length,
                  const core::Bytes& data) {
    return Bytes({1}) + Int(id) + Text(name) + Int(version) + Int(length) + data;
}
const core::Bytes kNone = {0};
// 7 bytes: 2 for the count of the text, 1 for "m" and 4 for the number.
const core::Bytes kHeight = Block(3, "Height", 2, 7, Text("m") + Int(5));

class DataBlockFileTest : public testing::Test {
protected:
    // The listener holds a pointer to this fixture, so it has to go before the fixture does.
    ~DataBlockFileTest() override { engine::Log::RemoveListener(listener_); }
    static bool Load(DataBlockFile& file, core::Bytes bytes) {
        QelmarStream stream(std::move(bytes));
        return file.Initialize(stream);
    }
    std::string logged_;
    // Declared after logged_, so the text it writes to already exists when the listener is added.
    int listener_ = engine::Log::AddListener([this](const auto& message) { logged_ += message.text + "\n"; });
};

TEST_F(DataBlockFileTest, ReadsEachVersionAndGoesOnAtTheNextBlock) {
    MapFile file;
    // Road's length is 6 but version 1 reads only 4 bytes. The two nines must be skipped by the
    // length, or the next block would be read from the wrong place. The 3 bytes of Unused are
    // passed over in the same way.
    EXPECT_TRUE(Load(file, Header(2, 4) + kNone + Block(1, "Road", 1, 6, Int(8) + Bytes({9, 9})) +
                               Block(2, "Unused", 4, 3, {1, 1, 1}) + kHeight));
    EXPECT_TRUE(file.IsLoaded());
    EXPECT_EQ(file.userValue, 77);
    EXPECT_EQ(file.road->number, 8);
    EXPECT_EQ(file.height->number, 5);
    EXPECT_EQ(file.GetBlock(kKinds.height), file.height);
    EXPECT_EQ(file.GetBlock(kKinds.unused), nullptr);
    EXPECT_THAT(logged_, HasSubstr("当前工厂没有对应的Block 请检查是否出现问题 id:2"));

    // Version 9 has no reader, so the default one takes the 6 bytes as an empty text and the
    // number 4.
    core::Bytes newer = Header(2, 4) + kNone + Block(1, "Road", 9, 6, Text("") + Int(4)) + kNone + kHeight;
    const std::size_t size = newer.size();
    EXPECT_TRUE(Load(file, std::move(newer)));
    EXPECT_EQ(file.road->number, 4);
    EXPECT_THAT(logged_, HasSubstr("没有找到 类型为:Road 版本号为:9的读取方法 使用默认方法读取"));
    EXPECT_EQ(file.GetTotalSize(), size);
}

TEST_F(DataBlockFileTest, ReadsTheOldestFormatWithoutItsLengths) {
    MapFile file;
    // In format 1 the length of a block that is read doesn't count, so 99 does no harm. Nor does
    // the stored version choose the reader: Road says 1, yet its data holds a text and is read by
    // the default method. Unused is still skipped by its length.
    EXPECT_TRUE(Load(file, Header(1, 4) + kNone + Block(1, "Road", 1, 99, Text("r") + Int(8)) +
                               Block(2, "Unused", 4, 3, {1, 1, 1}) + kHeight));
    EXPECT_EQ(file.road->number, 8);
    EXPECT_EQ(file.height->number, 5);
}

TEST_F(DataBlockFileTest, RefusesWhatIsBroken) {
    const struct {
        core::Bytes bytes;
        const char* message;
    } cases[] = {
        {Header(2, 0, 1000), ""},
        {Int(1001) + Text("Mop") + Int(2) + Int(0) + Int(0), ""},
        {Header(3, 0), "datablockfile版本号错误: 版本号 - 3"},
        {Header(2, 5), "5 slots, not 4"},
        {Header(1, 5), "5 slots, not 4"},
        {Header(2, 2) + kNone + Block(0, "Road", 1, 4, Int(8)), "读取Block Header出现数据异常 Block名:Road"},
        {Header(2, 2) + kNone + Block(1, "Road", 1, 5, Int(8)), "读取Block Header出现数据异常 Block名:Road"},
        {Header(2, 2) + kNone + Block(1, "Road", 1, 0xFFFFFFFF, Int(8)), "读取Block Header出现数据异常 Block名:Road"},
        {Header(1, 3) + kNone + kNone + Block(2, "Unused", 1, 5, Int(8)), "读取Block Header出现数据异常"},
        {Header(2, 2) + kNone + Block(1, "Road", 0, 4, Int(8)), "当前场景的kq数据块版本太旧 请重新导kq出场景"},
        {Header(2, 2) + kNone + Block(1, "Road", 1, 4, Int(13)), "读取Block出现数据异常 Block名:Road"},
        {Header(2, 2) + kNone + Block(1, "Road", 2, 2, Text("")), "读取Block出现数据异常 Block名:Road"},
    };
    // Any log text contains the empty message, so HasSubstr() proves nothing for the first two
    // cases. The check after it demands that exactly these log nothing.
    for (const auto& [bytes, message] : cases) {
        logged_.clear();
        MapFile file;
        EXPECT_FALSE(Load(file, bytes)) << message;
        EXPECT_FALSE(file.IsLoaded());
        EXPECT_THAT(logged_, HasSubstr(message));
        EXPECT_EQ(logged_.empty(), !*message) << logged_;
    }

    const core::Bytes whole = Header(2, 4) + kNone + Block(1, "Road", 1, 4, Int(8)) + kNone + kHeight;
    // Cut off at any length, from no bytes at all to one byte short, the file must be refused.
    for (std::size_t length = 0; length < whole.size(); ++length) {
        MapFile file;
        EXPECT_FALSE(Load(file, core::Bytes(whole.begin(), whole.begin() + static_cast<std::ptrdiff_t>(length))));
    }
    // A file without a name of its own accepts the stored name "Map".
    MapFile anyName("");
    EXPECT_TRUE(Load(anyName, whole));
}

TEST_F(DataBlockFileTest, WritesTheCurrentFormat) {
    MapFile file;
    ASSERT_TRUE(Load(file, Header(1, 4) + kNone + Block(1, "Road", 1, 0, Text("r") + Int(8)) + kNone + kHeight));
    QelmarStream stream;
    EXPECT_TRUE(file.Write(stream));
    // Read as format 1, written as format 2: Road now has version 2 and its true length, 2 + 1 + 4
    // = 7. The slot of Unused is written as empty.
    EXPECT_EQ(*stream.GetMemoryStream(),
              Header(2, 4) + kNone + Block(1, "Road", 2, 7, Text("r") + Int(8)) + kNone + kHeight);

    file.road->number = -1;
    EXPECT_FALSE(file.Write(stream));
}

TEST_F(DataBlockFileTest, CopiesAndDestroys) {
    MapFile file, copy("Other");
    file.userValue = 3;
    file.road->SetName("main road");
    // The member copy.road still points to the block made with the file, so the data must be
    // copied into that block and not put in its place.
    file.CopyTo(&copy, false);
    EXPECT_EQ(copy.GetName(), "Map");
    EXPECT_EQ(copy.userValue, 3);
    EXPECT_EQ(copy.road->name(), "main road");
    EXPECT_TRUE(copy.height->bClone());

    file.Destroy();
    EXPECT_EQ(file.GetBlock(kKinds.road), nullptr);
    // The file has slots 0 to 3, so number 4 lies outside.
    EXPECT_THROW(file.PutBlock(std::make_shared<DataBlock>(1, DataBlockId{4, "Extra"})), core::OutOfRangeError);
}

TEST(DataBlockRegistryTest, KeepsTheFirstOfEachNameAndNumber) {
    DataBlockRegistry registry;
    auto make = [](int version, int) { return std::make_shared<DataBlock>(version, DataBlockId{}); };
    const DataBlockRegistry::DataBlockCreator first(make), second(make);
    registry.Register({1, "Road"}, first);
    // The name is already taken, so "Road" still leads to the first creator, while number 2 leads
    // to the second.
    registry.Register({2, "Road"}, second);
    EXPECT_EQ(registry.GetCreator("Road"), first);
    EXPECT_EQ(registry.GetCreatorById(2), second);
    EXPECT_EQ(registry.GetCreatorById(2)(7, 0)->GetVersion().WriteVersion, 7);
    registry.Unregister({1, "Road"});
    EXPECT_THROW(registry.GetCreator("Road"), engine::ArgumentError);
    // Unregister() removes the creator, but the name still leads to its number. An unknown name
    // gives an id that isn't legitimate instead of an error.
    EXPECT_EQ(registry.GetId("Road").Identity, 1);
    EXPECT_FALSE(registry.GetId("River").Legit());
}

}  // namespace
}  // namespace data
