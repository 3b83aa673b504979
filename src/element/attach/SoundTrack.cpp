/*
 * Plays one sound and drives its volume from the frame keys. Play takes one of three ways: a flat
 * sound known by its id, an object at a fixed place, or a sound attached to the track's figure.
 * Sound looks up the engine's sound again on each call, so OnFrameKeys works the same for all
 * three. OnDestroy ends the flat sound itself, then calls the base class.
 */
#include "element/attach/SoundTrack.h"

#include <utility>

#include "element/data/RecordStream.h"
#include "media/sound/SoundSingleton.h"
#include "object/media/SoundObject.h"

namespace element {

using media::SoundSingleton;
using object::DisplayAttachInfo;
using object::DisplayObjectManager;

void SoundTrackData::Transfer(RecordStream& stream) {
    AttachBoneTrackData::Transfer(stream);
    stream.Enum(FIELDS(LinkMode), &ToLinkTargetMode);
    stream(FIELDS(Positional));
}

bool SoundTrack::Prepare() {
    return Record<SoundTrackData>().LinkMode != LinkTargetMode::eLink2Obj || WatchTrackObject();
}

bool SoundTrack::Begin() {
    // The instance must be checked first, since PlayAt and PlayFlat use it without a check of
    // their own.
    if (!SoundSingleton::Instance || !IsHeard() || !Play()) return false;
    volume_ = KeyWalk(Keys().Offset);
    return true;
}

bool SoundTrack::IsHeard() const {
    const DisplayObjectManager* objects = DisplayObjectManager::Instance;
    const std::uint32_t player = objects ? objects->GetVIPObject() : 0;
    return Param().ForceSound || player == Param().SourceId || player == Param().TargetId;
}

bool SoundTrack::Play() {
    const auto& record = Record<SoundTrackData>();
    // The comma makes this true whatever id PlayFlat got, so a flat sound counts as begun.
    if (!record.Positional) return PlayFlat(), true;
    if (record.LinkMode == LinkTargetMode::eLink2Pos)
        return PlayAt(GetParamPosition(record.OnSource) + record.AttachOffset);
    // Every LinkMode but eLink2Pos comes here and needs a figure that is ready now; otherwise
    // Begin fails.
    const std::shared_ptr<object::DisplayObject> figure = TrackFigure().GetReady();
    if (figure) Attach(*figure, DisplayAttachInfo::CreateSound(record.AttachPoint, record.ResId, record.ResName));
    return figure != nullptr;
}

bool SoundTrack::PlayAt(engine::Vector3 place) {
    const std::shared_ptr<render::DisplayInfo> info =
        SoundSingleton::Instance->CreateSoundInfo(Record<SoundTrackData>().ResName);
    if (info) info->m_pos = place;
    return SetupCreatedObject(info, {});
}

void SoundTrack::PlayFlat() {
    flatSound_ = SoundSingleton::Instance->Play2DSound(
        {.soundName = Record<SoundTrackData>().ResName, .group = media::SoundGroup::eSG_Group0});
}

media::EngineSound* SoundTrack::Sound() const {
    if (flatSound_ > 0) return SoundSingleton::Instance->FindPlayingSound(flatSound_, false).get();
    // An object of the track's own goes before an attached one. If there is neither, or it isn't a
    // SoundObject, the cast gives null.
    const auto* object = dynamic_cast<object::SoundObject*>(Object() ? Object().Get() : Attached());
    return object ? object->GetSound() : nullptr;
}

void SoundTrack::OnFrameKeys(float time, float) {
    if (!volume_.HasKeys() || !SoundSingleton::Instance) return;
    volume_.MoveTo(time);
    // Also where it doesn't change: the sound may have come only now.
    if (media::EngineSound* sound = Sound()) sound->SetVolumeScale(volume_.Value().x);
}

void SoundTrack::OnDestroy(bool restore) {
    // The id is cleared first, so a repeated call doesn't destroy the same sound again.
    const int sound = std::exchange(flatSound_, 0);
    if (sound > 0 && SoundSingleton::Instance) SoundSingleton::Instance->DestroySound(sound);
    volume_ = {};
    AttachBoneTrack::OnDestroy(restore);
}

}  // namespace element
