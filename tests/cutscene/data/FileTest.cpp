/*
 * Checks the binary format of cutscene files: writing, reading, cloning, placing, old versions and
 * damage. MakeWreck builds a scene with varied items and keys, and BytesOf and Read take it to
 * bytes and back. For old versions the tests write the layout by hand, field by field, so the
 * order and width of each write is the format itself. WriteOldHead supplies the settings and the
 * head of a single item, and the caller continues with that item's content.
 */
#include <functional>

#include <gmock/gmock.h>

#include "core/parallel/Waiting.h"
#include "core/stream/QelmarStream.h"
#include "cutscene/data/CutSceneData.h"
#include "engine/log/Error.h"

namespace cutscene {
namespace {

using core::QelmarStream;
using engine::Vector3;
using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using enum CutSceneKeyType;

// Returns a copy of the bytes, because the stream that holds them ends with this function.
core::Bytes BytesOf(CutSceneData& data) {
    QelmarStream stream;
    data.Write(stream);
    return *stream.GetMemoryStream();
}
std::shared_ptr<CutSceneData> Read(core::Bytes bytes) {
    QelmarStream stream(std::move(bytes));
    return CutSceneData::Load(stream);
}

/// One item of each kind, with keys of each type.
std::shared_ptr<CutSceneData> MakeWreck() {
    // The tests address items by index, so the order of the Add calls matters: camera 0, mate 1,
    // bolt 2, text 3, environment 4, sound 5, shake 6.
    auto data = std::make_shared<CutSceneData>();
    data->settings = {.IsTrueWold = true, .IsFog = false, .bUseTerrainAreaEffect = true, .TotalTime = 9, .SceneID = 4};
    // Placing moves the point (1, 0, 0) to (5, 0, 0) and turns the scene by 90 degrees around it.
    data->settings.CtrlData = CutSceneCtrlData({1, 0, 0}, {5, 0, 0}, 90);

    auto camera = std::make_unique<CameraCutSceneData>();
    camera->EndTime = 9;
    camera->SetFov(40);
    camera->SetOrthSize(3);
    for (float time : {0.0f, 2.0f, 6.0f}) {
        camera->Keys<CutSceneCamPosKey>(ePosition).emplace_back().KeyTime = time;
        camera->Keys<CutSceneCamPosKey>(ePosition).back().Points = {{time, 1, 0}};
        camera->Keys<CutSceneCamRotKey>(eRotation).emplace_back().KeyTime = time;
    }
    CutSceneCamAnimClipKey& clip = camera->Keys<CutSceneCamAnimClipKey>(eCamClip).emplace_back();
    // With keys at 0, 2 and 6, a clip at 3 lies between the second and the third, which the
    // linking test relies on.
    clip.KeyTime = 3;
    clip.AnimClipName = "flight";
    clip.AnimClipID = 77;
    clip.ClipTimeLen = 1;
    camera->Link();
    data->Add(std::move(camera));

    auto mate = std::make_unique<ObjectCutSceneData>();
    mate->RoleEditID = 12;
    mate->DisplayName = "the mate";
    mate->Keys<CutSceneEquipKey>(eEquip).emplace_back().EquipActions = {
        {EquipKeyAction::eChangePart, core::eBoneName::ePart_body, "oilskin", 510}};
    mate->Keys<CutSceneAnimKey>(eAnim).emplace_back().PlayLength = 3;
    mate->Keys<CutSceneScaleKey>(eScale).emplace_back().Scale = {2, 2, 2};
    CutScenePositionKey& way = mate->Keys<CutScenePositionKey>(ePosition).emplace_back();
    way.Points = {{1, 2, 3}, {4, 5, 6}};
    way.StopNodes = {{1, 0.5f}};
    // Matches the one stop above, which lasts 0.5.
    way.TotalStopTime = 0.5f;
    data->Add(std::move(mate));
    data->SetMultiPlayerIdx(12, 2);

    auto bolt = std::make_unique<ElementCutSceneData>();
    bolt->SrcPos = {1, 9, 1};
    bolt->DestRoleID = 12;
    data->Add(std::move(bolt));
    auto text = std::make_unique<UICutSceneData>();
    text->UIName = "subtitle";
    text->UserDefID = 3;
    text->Keys<CutSceneColorKey>(eColor).emplace_back().Color = engine::kBlack;
    CutSceneUITextKey& words = text->Keys<CutSceneUITextKey>(eUIText1).emplace_back();
    words.IsUseTypewriter = true;
    words.TypeWriterInfo.DelayOnComma = 0.2f;
    data->Add(std::move(text));
    data->Add(std::make_unique<EnvCutSceneData>());
    auto thunder = std::make_unique<SoundCutSceneData>();
    thunder->SoundName = "thunder";
    thunder->bUseFadeIn = false;
    thunder->FadeOutTime = 2;
    data->Add(std::move(thunder));
    auto shake = std::make_unique<ShakeCutSceneData>();
    shake->ShakeData.decayZ = 0.25f;
    data->Add(std::move(shake));
    return data;
}

TEST(CutSceneFile, ComesBackAsItWasWritten) {
    const core::Bytes bytes = BytesOf(*MakeWreck());
    const auto wreck = Read(bytes);
    // Equal bytes prove that reading loses nothing that was written. A field left out of both
    // directions would not show, so single values are checked below.
    EXPECT_EQ(BytesOf(*wreck), bytes);
    EXPECT_EQ(BytesOf(*wreck->Clone()), bytes);

    EXPECT_EQ(wreck->GetMultiPlayerIdx(12), 2);
    EXPECT_THAT(wreck->GetSoundNames(), ElementsAre("thunder"));
    const auto& camera = dynamic_cast<CameraCutSceneData&>(*wreck->items[0]);
    // Each setter also marks its property as used, and both marks have to survive the file.
    EXPECT_EQ(camera.CamProperty, CameraPropertyFlags::Fov | CameraPropertyFlags::OrthSize);
    EXPECT_EQ(camera.Fov, 40);
    const auto& mate = *wreck->items[1];
    // The role table must point to the item that was read, not to a separate copy.
    EXPECT_EQ(wreck->RoleManager.GerRoleInfo(12)->RoleData, &mate);
    // The first point of the first position key.
    EXPECT_EQ(mate.GetInitialPos(), (Vector3{1, 2, 3}));
    EXPECT_EQ(dynamic_cast<UICutSceneData&>(*wreck->items[3]).UserDefID, 3);
    EXPECT_EQ(dynamic_cast<SoundCutSceneData&>(*wreck->items[5]).FadeOutTime, 2);
}

TEST(CutSceneFile, ACopyIsPlacedAndItsSourceIsNot) {
    const auto wreck = MakeWreck(), copy = wreck->Clone();
    copy->ModifyItems(*wreck->settings.CtrlData);
    // The rotation is computed in floating point, so exact equality would be too strict.
    const auto isNear = [](Vector3 a, Vector3 b) { return (a - b).Magnitude() < 1e-4f; };
    // (1, 2, 3) less the old origin is (0, 2, 3); the quarter turn makes it (3, 2, 0), and the new
    // origin (5, 0, 0) gives (8, 2, 0). The height stays as it was.
    EXPECT_PRED2(isNear, copy->items[1]->GetInitialPos(), (Vector3{8, 2, 0}));
    EXPECT_PRED2(isNear, wreck->items[1]->GetInitialPos(), (Vector3{1, 2, 3}));
    // Both scenes have a role 12, and each must refer to its own item, or placing the copy would
    // move the source.
    EXPECT_NE(copy->RoleManager.GerRoleInfo(12)->RoleData, wreck->RoleManager.GerRoleInfo(12)->RoleData);

    ElementCutSceneData bolt;
    // The source is given by a role, but the fixed destination still has to be placed.
    bolt.SrcRoleID = 12;
    bolt.DestPos = {1, 2, 3};
    bolt.Modify(*wreck->settings.CtrlData);
    EXPECT_PRED2(isNear, bolt.DestPos, (Vector3{8, 2, 0}));

    // Where the camera goes after its clip is placed too.
    auto& camera = dynamic_cast<CameraCutSceneData&>(*copy->items[0]);
    const auto& clip = camera.Keys<CutSceneCamAnimClipKey>(eCamClip)[0];
    auto& positions = camera.Keys<CutSceneCamPosKey>(ePosition);
    // The links are plain pointers into the key lists, so a clone needs links to its own keys and
    // not to those of its source.
    EXPECT_EQ(clip.positionAfter, &positions[2]);
    EXPECT_EQ(positions[1].NextClip, &clip);
    // The clip starts after the second key, so the first one has no clip ahead of it.
    EXPECT_EQ(positions[0].NextClip, nullptr);
    EXPECT_EQ(positions[0].Next, &positions[1]);
}

/// Writes a file of an old version up to its items.
void WriteOldHead(QelmarStream& stream, int version, CutSceneItemType type) {
    stream.WriteShortByInt(version);
    // Three flags at first, four from version 7 and five from version 8.
    for (int i = 0; i < 3 + (version >= 7) + (version >= 8); ++i) stream.WriteBool(false);
    stream.WriteFloat(8);
    stream.WriteBool(true);
    // Read back as SceneID; version 0 has no such number.
    if (version >= 1) stream.WriteInt(55);
    stream.WriteBool(false);
    stream.WriteBool(false);
    // One item follows, and then its type.
    stream.WriteShortByInt(1);
    stream.WriteShortByInt(static_cast<int>(type));
}

TEST(CutSceneFile, OldOnesAreUnderstood) {
    QelmarStream oldest;
    WriteOldHead(oldest, 0, CutSceneItemType::eCSI_Camera);
    // In version 0 a string and an integer come before the item's times.
    oldest.WriteString("legacy");
    oldest.WriteInt(1);
    // The start and the end; the end is checked below as 7.
    for (float value : {1.0f, 7.0f}) oldest.WriteFloat(value);
    // No key lists, and then the camera's property flags.
    for (int value : {0, CameraPropertyFlags::None}) oldest.WriteShortByInt(value);
    const auto first = Read(*oldest.GetMemoryStream());
    EXPECT_TRUE(first->settings.IsFog && first->settings.IsNeedUIRoot);
    EXPECT_EQ(first->items[0]->EndTime, 7);

    // Stops had no sum, and the role came without a word about copies.
    QelmarStream older;
    WriteOldHead(older, 4, CutSceneItemType::eCSI_Object);
    for (float value : {0.0f, 8.0f}) older.WriteFloat(value);
    // One list, its type and a key count of 0, which is read as a single key. The values of that
    // key follow.
    for (int value : {1, static_cast<int>(ePosition), 0}) older.WriteShortByInt(value);  // no key is one key
    for (float value : {0.0f, 0.1f}) older.WriteFloat(value);
    older.WriteShortByInt(1);
    older.WriteVector3({3, 0, 0});
    // Two stops, each a position and a duration: 2 at 1 and 1 at 5. The sum that the reader has to
    // work out is 2 + 1 = 3.
    older.WriteShortByInt(2);
    for (float value : {1.0f, 2.0f, 5.0f, 1.0f}) older.WriteFloat(value);
    older.WriteInt(9);
    older.WriteInt(1);
    older.WriteString("keeper");
    older.WriteInt(9);  // the player's own
    const auto second = Read(*older.GetMemoryStream());
    EXPECT_EQ(second->settings.SceneID, 55);
    // The number at the end equals the role's own id, so this role is the player itself and has
    // index 0.
    EXPECT_EQ(second->GetMultiPlayerIdx(9), 0);
    EXPECT_EQ(dynamic_cast<CutScenePositionKey&>(*second->items[0]->GetHeadKey(ePosition)).TotalStopTime, 3);

    // The flags in the head differ between these versions, and version 9 adds one more before the
    // last number. A wrong limit in the reader would shift everything after it.
    for (int version : {7, 8, 9}) {
        QelmarStream old;
        WriteOldHead(old, version, CutSceneItemType::eCSI_Object);
        for (float value : {0.0f, 8.0f}) old.WriteFloat(value);
        old.WriteShortByInt(0);
        for (int value : {9, 1}) old.WriteInt(value);
        old.WriteString("keeper");
        if (version >= 9) old.WriteBool(true);
        old.WriteInt(9);
        EXPECT_EQ(Read(*old.GetMemoryStream())->GetMultiPlayerIdx(9), 0) << version;
    }

    // Clips had another number before each of their ways.
    QelmarStream clips;
    WriteOldHead(clips, 5, CutSceneItemType::eCSI_Camera);
    for (float value : {0.0f, 8.0f}) clips.WriteFloat(value);
    // One list of clips with one key.
    for (int value : {1, static_cast<int>(eCamClip), 1}) clips.WriteShortByInt(value);
    for (float value : {3.0f, 1.0f}) clips.WriteFloat(value);
    for (const char* name : {"source", "flight"}) clips.WriteString(name);
    clips.WriteInt(77);
    for (int i = 0; i < 15; ++i) clips.WriteFloat(1);
    clips.WriteBool(false);
    for (int i = 0; i < 4; ++i) clips.WriteFloat(1);
    // The nines are the surplus numbers and must be skipped; 1 and 2 are the ways in and out.
    // Taking a nine for a way would also misalign the rest.
    for (int value : {9, 1, 9, 2, CameraPropertyFlags::None}) clips.WriteShortByInt(value);
    clips.WriteInt(0);
    const auto third = Read(*clips.GetMemoryStream());
    const auto& clip = dynamic_cast<CutSceneCamAnimClipKey&>(*third->items[0]->GetHeadKey(eCamClip));
    EXPECT_EQ(clip.InType, CutSceneTransitionMode::eImmediately);
    EXPECT_EQ(clip.OutType, CutSceneTransitionMode::eLazy);
}

TEST(CutSceneFile, DamagedOnesSayWhatIsWrong) {
    const core::Bytes whole = BytesOf(*MakeWreck());
    core::LogLines log;
    // Cuts the file at every length short of the whole, so each field gets its turn at being
    // incomplete. The loop stops before the full length, which would load.
    for (std::size_t length = 0; length < whole.size(); ++length)
        EXPECT_ANY_THROW(Read(core::Bytes(whole.begin(), whole.begin() + static_cast<std::ptrdiff_t>(length))))
            << length;

    // Other kinds of exception are not caught here and would fail the test.
    const auto complaintOf = [](const QelmarStream& stream) -> std::string {
        try {
            Read(*stream.GetMemoryStream());
        } catch (const engine::DataError& error) {
            return error.what();
        }
        return "none";
    };
    QelmarStream newer, unknown;
    // Nothing follows the version, so it has to be refused before any more is read; otherwise the
    // complaint would be about missing data.
    newer.WriteShortByInt(13);
    EXPECT_THAT(complaintOf(newer), HasSubstr("ver = 13"));
    WriteOldHead(unknown, 3, CutSceneItemType{8});
    // The position is counted from one, for people to read.
    EXPECT_THAT(complaintOf(unknown), HasSubstr("item 1 of 1"));
    // The log also holds lines from the reads above, so the expected one is searched for among
    // them.
    EXPECT_THAT(log.Take(), Contains(HasSubstr("未识别的类型资源 eCSI_NONE")));
}

}  // namespace
}  // namespace cutscene
