/*
 * Turns lines about effects, sounds and shakes into the bytes of a ConcomitantFile. Each line adds
 * a definition and enters its number in the table of its model, at the place given by the number
 * of the animation. A 0 in such a table means that the place is still free.
 */
#include "packer/Concomitants.h"

#include <algorithm>

#include "core/stream/QelmarStream.h"
#include "engine/log/Error.h"
#include "object/motion/Concomitants.h"
#include "packer/Lines.h"

namespace sample {
namespace {

using resource::ResType;

object::ConcomitantDef ReadConcomitant(Line& line, const Numbers& numbers) {
    object::ConcomitantDef event;
    event.Name = line.Word() + " " + line.Name();
    event.EndWithOwner = true;
    event.EffectName = line.Text("effect", "");
    if (!event.EffectName.empty()) event.EffectId = numbers.Resource(ResType::eEffect, event.EffectName);
    event.AudioName = line.Text("sound", "");
    if (!event.AudioName.empty()) numbers.CheckSound(event.AudioName);
    event.EffectStart = event.AudioStart = line.Number("after", 0);
    // Effect and sound share one length. Without seconds= both take the default of the sound.
    event.EffectDuration = event.AudioDuration = line.Number("seconds", event.AudioDuration);
    event.CameraShake = line.Has("shake");
    event.ShakeDuration = line.Number("shake", 0);
    if (event.EffectName.empty() && event.AudioName.empty() && !event.CameraShake)
        throw engine::DataError("it needs effect=, sound= or shake=");
    return event;
}

}  // namespace

core::Bytes MakeConcomitants(std::string_view text, const Numbers& numbers) {
    object::ConcomitantFile file;
    ForEachLine(text, [&](Line& line) {
        const int model = numbers.Resource(ResType::eModel, line.Word());
        const auto animation = numbers.animations.find(line.Name());
        if (animation == numbers.animations.end()) throw engine::DataError("the table has no animation " + line.Name());
        object::ConcomitantDef event = ReadConcomitant(line, numbers);
        // Numbers start at 1, because 0 marks a free place in the tables below.
        event.Id = static_cast<int>(file.definitions.size()) + 1;

        auto known = std::ranges::find(file.models, model, &object::ConcomitantFile::Model::resourceId);
        // Inserting can move the models, so the iterator is taken anew from the result.
        if (known == file.models.end()) known = file.models.insert(known, {.resourceId = model, .states = {{}}});
        object::ConcomitantStateTable& table = known->states[0];
        const auto place = static_cast<std::size_t>(animation->second);
        // The table reaches only as far as the highest animation in use: number 7 needs 8 entries,
        // and those added on the way are 0. Offsets grows along, so that one place serves for
        // both.
        table.EventIds.resize(std::max(table.EventIds.size(), place + 1));
        table.Offsets.resize(table.EventIds.size());
        if (table.EventIds[place] != 0) throw engine::DataError("there is another " + event.Name + " above");
        table.EventIds[place] = event.Id;
        table.Offsets[place] = line.Triple("at", {});
        file.definitions.push_back(std::move(event));
    });
    core::QelmarStream stream;
    file.Transfer(stream);
    return std::move(*stream.DetachMemoryStream());
}

}  // namespace sample
