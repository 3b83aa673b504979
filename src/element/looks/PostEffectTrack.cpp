/*
 * Switches an image effect on in the element's world and drives its parameters from the offset
 * keys. Begin starts the keys and either calls SwitchOn at once or waits for the texture; SwitchOn
 * takes a Use, and ApplyKeys writes the current key values. Tracks with the same world and effect
 * share one Use, which notes the earlier state when made and puts it back when the last track lets
 * go.
 */
#include "element/looks/PostEffectTrack.h"

#include <map>
#include <span>
#include <utility>

#include "core/enums/TableTypes.h"
#include "data/table/CsvTableRegistry.h"
#include "element/data/RecordStream.h"
#include "render/posteffect/PostEffectManager.h"
#include "render/posteffect/PostEffectTable.h"

namespace element {

using core::PostEffectKind;
using render::PostEffectManager;

void PostEffectTrackData::Transfer(RecordStream& stream) {
    ObjectTrackData::Transfer(stream);
    stream.Enum(
        FIELDS(EffectKind),
        +[](int kind) { return static_cast<PostEffectKind>(render::PostEffectKindUtil::ValidateKind(kind)); });
}

namespace {

/// What the keys change.
std::vector<std::string> ParametersOf(PostEffectKind kind) {
    // The order counts: ApplyKeys gives the names x, y and z in turn, so for depth of field x goes
    // to offset and y to depth. More than three names would run past its array.
    switch (kind) {
        case PostEffectKind::eDepthOfField:
            return {"offset", "depth"};
        case PostEffectKind::eSceneDistortion:
            return {"Power", "Offset", "Scale"};
        case PostEffectKind::eDepthDistortionEffect:
            return {"strength"};
        case PostEffectKind::eMotionBlurPlus:
            return {"density", "range"};
        default:
            return {};
    }
}

/// Empty for an effect that takes none.
std::string TextureNameOf(PostEffectKind kind) {
    data::CsvTableRegistry* tables = data::CsvTableRegistry::Instance;
    const auto table = std::dynamic_pointer_cast<render::PostEffectTable>(
        tables ? tables->GetHolder(static_cast<int>(core::CsvKind::ePostEffect)) : nullptr);
    const render::PostEffectRow* row = table ? table->GetRow(static_cast<int>(kind)) : nullptr;
    return row && !row->textureNames.empty() ? row->textureNames.front() : "";
}

}  // namespace

/// One effect of one world, for all tracks that have it on. What was on before them stays, as it was.
class PostEffectTrack::Use {
public:
    using Place = std::pair<core::WorldType, PostEffectKind>;
    static std::shared_ptr<Use> Of(const Place& place) {
        // Weak pointers leave ownership to the tracks, so the Use ends with the last of them and a
        // later track makes a new one.
        static std::map<Place, std::weak_ptr<Use>> s_all;
        std::shared_ptr<Use> use = s_all[place].lock();
        if (!use) s_all[place] = use = std::make_shared<Use>(place);
        return use;
    }
    explicit Use(const Place& place) : place_(place) {
        if (!PostEffectManager::Instance) return;
        const render::PostEffectsBase* old = Script();
        // The old values have to be read before the first SetFloat or SetTexture, or the changed
        // ones would be kept as the originals.
        wasOn_ = old;
        std::vector<std::string> names = ParametersOf(place.second);
        names.push_back(TextureNameOf(place.second));
        for (const std::string& name : names)
            if (old && !name.empty()) before_[name] = engine::GetField(old->GetType(), old, name);
        PostEffectManager::Instance->AddPostEffect(place.first, place.second);
    }
    Use(const Use&) = delete;
    ~Use() {
        PostEffectManager* effects = PostEffectManager::Instance;
        // An effect that was off is removed; one that was on stays on and gets its noted fields
        // back.
        if (effects && !wasOn_) effects->RemovePostEffect(place_.first, place_.second);
        render::PostEffectsBase* script = effects && wasOn_ ? Script() : nullptr;
        for (const auto& [name, value] : before_)
            if (script) engine::SetField(script->GetType(), script, name, value);
    }

private:
    // Callers check PostEffectManager::Instance first, as it is used here without a test.
    render::PostEffectsBase* Script() const {
        const render::PostEffect* effect = PostEffectManager::Instance->GetEffect(place_.first, place_.second);
        return effect ? effect->PostEffectScript() : nullptr;
    }

    Place place_;
    bool wasOn_ = false;
    std::map<std::string, engine::Value> before_;
};

bool PostEffectTrack::Begin() {
    const auto& record = Record<PostEffectTrackData>();
    keys_ = KeyWalk(Keys().Offset);
    const std::string texture = TextureNameOf(record.EffectKind);
    const int resource = Param().GetResId(record);
    // Begin succeeds either way, so the track's time runs on while the texture loads.
    if (texture.empty() || resource == 0)
        SwitchOn();
    else
        texture_.Load(resource, [this, texture] { OnTexture(texture); });
    return true;
}

void PostEffectTrack::OnTexture(const std::string& name) {
    // Comes before SetTexture so that a new Use can note the old texture. If the loaded texture
    // turns out null, the effect is on all the same.
    SwitchOn();
    const engine::Handle<engine::Texture> texture = texture_.Get();
    if (texture && PostEffectManager::Instance)
        PostEffectManager::Instance->SetTexture(Param().WorldType, Record<PostEffectTrackData>().EffectKind, name,
                                                texture);
}

void PostEffectTrack::SwitchOn() {
    use_ = Use::Of({Param().WorldType, Record<PostEffectTrackData>().EffectKind});
    ApplyKeys();
}

void PostEffectTrack::OnFrameKeys(float time, float) {
    // Keys count from the track's start: with a start at 2, time 2.5 is 0.5 for the keys. While
    // use_ is empty, keys_ still moves, and SwitchOn later applies the value it has reached.
    if (keys_.MoveTo(time - StartTime())) ApplyKeys();
}

void PostEffectTrack::ApplyKeys() {
    if (!use_ || !keys_.HasKeys() || !PostEffectManager::Instance) return;
    const auto& record = Record<PostEffectTrackData>();
    const engine::Vector3 value = keys_.Value();
    const float parts[] = {value.x, value.y, value.z};
    std::size_t part = 0;
    for (const std::string& name : ParametersOf(record.EffectKind))
        PostEffectManager::Instance->SetFloat(Param().WorldType, record.EffectKind, name, parts[part++]);
}

void PostEffectTrack::OnDestroy(bool) {
    use_.reset();
    texture_ = {};
}

}  // namespace element
