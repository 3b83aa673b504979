/*
 * Plays sound tracks against a real sound player and checks which sounds are heard, for how long
 * and how loud. The fixture puts a bank and its configuration into the resource files, waits until
 * the player has its table, and makes the keeper the player's own figure. Its Steps advances
 * objects and element first and the player after them, so that a sound begun or ended by a track
 * is handled in the same step.
 */
#include <gmock/gmock.h>

#include "element/Stage.h"
#include "element/attach/SoundTrack.h"
#include "element/attach/Types.h"
#include "media/sound/Sounds.h"
#include "object/media/Types.h"

namespace element {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

// As the first base of the fixture it registers the kinds before Stage's constructor runs.
struct SoundKinds {
    SoundKinds() {
        object::RegisterMediaTypes();
        media::RegisterBankTypes();
        media::RegisterSoundTypes();
        RegisterAttachTracks();
    }
};

/// Its sounds are those of media::Sounds, which are all in one bank.
class SoundTrackTest : SoundKinds, public Stage {
protected:
    SoundTrackTest() {
        player.InitSingleton();
        AddFile(301, resource::ResType::eSound, media::Sounds::MakeBank(0.5f));
        AddFile(16, resource::ResType::eSoundConfig, media::Sounds::MakeConfig());
        resources->LoadResourceById(16);
        EXPECT_TRUE(StepUntil([this] { return player.GetSoundTable() != nullptr; }));
        // The order matters: the player has its table by now, and the tests begin only when the
        // bell is preloaded.
        player.PreloadSound("bell");
        EXPECT_TRUE(StepUntil([this] { return player.FindSound("bell")->IsPreloaded(); }));
        objects->SetVIPObject(keeper->GetDisplayHandle());
    }
    ~SoundTrackTest() override {
        // The element has to go while the player still works. ~Stage would come too late, as the
        // member player is gone by then.
        if (combine) combine->Destroy(true);
        player.UnloadSound("bell");
        player.UnInitSingleton();
    }
    void AddFile(int id, resource::ResType kind, const core::Bytes& bytes) {
        // This is Loads::Add, which enters a resource into the table; Stage::Add makes tracks.
        // Both using declarations are needed, as one name would hide the other.
        Add(id, nullptr, "", kind);
        resource::s_files[table->GetResInfo(id)->GetFullUrl()] = core::ZlibUtil::CompressBuffer(bytes);
    }
    using Loads::Add;
    using Stage::Add;

    SoundTrackData& AddSound(const char* name, float end) {
        auto& record = Add<SoundTrackData>(ElementTrackType::eSound, 0, end);
        record.ResId = 301;
        record.ResName = name;
        return record;
    }
    void Steps(int count) {
        while (count-- > 0) {
            Step();
            player.SingletonUpdate(0, 0.125f);
        }
    }
    std::vector<std::shared_ptr<media::EngineSound>> Playing() const {
        std::vector<std::shared_ptr<media::EngineSound>> sounds;
        // Sounds come in the order of their handles, which the tests compare with the order of the
        // tracks. Handles from 20 on are not looked at.
        for (int handle = 1; handle < 20; ++handle)
            if (const auto sound = player.FindPlayingSound(handle, false)) sounds.push_back(sound);
        return sounds;
    }
    std::vector<std::string> Names() const {
        std::vector<std::string> names;
        for (const auto& sound : Playing()) names.push_back(sound->name());
        return names;
    }

    media::SoundSingleton player;
};

TEST_F(SoundTrackTest, ItsSoundsEndWithTheirTracks) {
    AddSound("song", 0.5f).Positional = false;
    AddSound("surf", 1);
    for (const auto& [name, end] : {std::pair("surf", 1.5f), std::pair("song", 2.0f)})
        AddSound(name, end).LinkMode = LinkTargetMode::eLink2Obj;
    Play();
    // The tracks end at 0.5, 1, 1.5 and 2 s, and the checks fall between: at 0.375, 0.75, 1.25 and
    // 1.75 s, one sound fewer each time.
    Steps(3);
    EXPECT_THAT(Names(), ElementsAre("song", "surf", "surf", "song"));
    Steps(3);
    EXPECT_THAT(Names(), ElementsAre("surf", "surf", "song"));
    Steps(4);
    EXPECT_THAT(Names(), ElementsAre("surf", "song"));
    Steps(4);
    EXPECT_THAT(Names(), ElementsAre("song")) << "both hang at one place, from one bank";
    Delete(*keeper);
    Steps(2);
    EXPECT_THAT(Names(), IsEmpty());
}

TEST_F(SoundTrackTest, OnlyThePlayersOwnFightsAreHeard) {
    AddSound("surf", 1);
    const struct {
        std::uint32_t player;
        bool isForced;
        std::size_t sounds;
    } cases[] = {{gull->GetDisplayHandle(), false, 1}, {99, false, 0}, {99, true, 1}};
    for (const auto& row : cases) {
        objects->SetVIPObject(row.player);
        param->ForceSound = row.isForced;
        Play();
        Steps(3);
        EXPECT_EQ(Playing().size(), row.sounds) << row.player;
        combine->Destroy(true);
        combine = nullptr;
        // One more step lets the sound stop, so that the next row counts only its own.
        Steps(1);
    }
}

TEST_F(SoundTrackTest, KeysChangeTheVolume) {
    for (const int way : {0, 1, 2}) {
        data->Tracks.clear();
        SoundTrackData& record = AddSound("song", 3);
        record.Positional = way > 0;
        record.LinkMode = ToLinkTargetMode(way - 1);
        // The x of the offset keys is the volume. It rises from 0 to 1 within a second: 0.5 after
        // four steps, and after ten, at 1.25 s, it stays at the last key's 1.
        KeysOfLast().Offset.Keys = {{0, {0, 0, 0}}, {1, {1, 0, 0}}};
        Play();
        Steps(4);
        ASSERT_EQ(Playing().size(), 1u) << way;
        EXPECT_FLOAT_EQ(Playing()[0]->VolumeScale(), 0.5f) << way;
        Steps(6);
        EXPECT_EQ(Playing()[0]->VolumeScale(), 1) << way;
        combine->Destroy(true);
        combine = nullptr;
        Steps(1);
    }
}

}  // namespace
}  // namespace element
