/*
 * Reads the text of sounds and makes the configuration, the list of names or a single bank from
 * it. Read parses the whole text into a Content, and the public functions each start with it, so a
 * mistake in one bank also stops the making of another. Lines depend on those above them: a bus
 * comes before what names it, and a bank before its sounds. Sounds and banks keep their line
 * numbers for errors that are found after the parsing.
 */
#include "packer/Sounds.h"

#include <algorithm>

#include "core/stream/QelmarStream.h"
#include "engine/log/Error.h"
#include "engine/sound/Decode.h"
#include "engine/sound/SoundBank.h"
#include "media/bank/SoundConfig.h"
#include "packer/Lines.h"
#include "packer/Names.h"
#include "packer/Tune.h"

namespace sample {
namespace {

using engine::DataError;
using engine::SoundBank;

struct Sound {
    std::string name, file;
    SoundBank::Event event;
    int line = 0;
};
struct NamedBank {
    std::string name;
    std::vector<Sound> sounds;
    int line = 0;
};
struct Content {
    SoundBank master;
    std::vector<NamedBank> banks;
};

/// Its path in the client.
std::string BusOf(const std::string& name, const SoundBank& master) {
    const std::string path = "bus:/" + name;
    if (std::ranges::find(master.buses, path, &SoundBank::Bus::path) == master.buses.end())
        throw DataError("there is no bus " + name + " above");
    return path;
}

void ReadGroup(Line& line, SoundBank& master) {
    SoundBank::VolumeGroup group{"vca:/" + line.Name(), {}};
    // The names from 1 on leave out the group's own: "group Sea Surf Ships" gives "vca:/Sea" over
    // "bus:/Surf" and "bus:/Ships".
    for (const std::string& bus : line.NamesFrom(1)) group.buses.push_back(BusOf(bus, master));
    master.groups.push_back(group);
}

void ReadSnapshot(Line& line, SoundBank& master) {
    SoundBank::Snapshot snapshot{"snapshot:/" + line.Name(), {}, line.Number("fade", 0)};
    // What stands beside fade is a volume by bus: "Music=0.2" sets "bus:/Music" to 0.2, and a
    // misspelt setting fails in BusOf as an unknown bus.
    for (const auto& [bus, volume] : line.Others()) snapshot.buses.push_back({BusOf(bus, master), line.Number(bus)});
    master.snapshots.push_back(snapshot);
}

void ReadSound(Line& line, Content& content) {
    if (content.banks.empty()) throw DataError("a sound needs a bank above it");
    // Looks through the banks above too, not just the current one, since the game plays a sound by
    // its name without telling the bank.
    for (const NamedBank& bank : content.banks)
        if (std::ranges::find(bank.sounds, line.Word(), &Sound::name) != bank.sounds.end())
            throw DataError("there is another sound " + line.Word() + " above");
    NamedBank& bank = content.banks.back();
    // For "bell Ships art/bell.tune" below the bank harbour, the path is "event:/harbour/bell" and
    // the bus is "bus:/Ships".
    bank.sounds.push_back({.name = line.Word(),
                           .file = line.Name(1, "a bus and a file"),
                           .event = {.path = "event:/" + bank.name + "/" + line.Word(),
                                     .bus = BusOf(line.Name(), content.master),
                                     .is3D = line.Is("space"),
                                     .loop = line.Is("loop"),
                                     .volume = line.Number("volume", 1),
                                     .fadeOut = line.Number("fade", 0)},
                           .line = line.LineNumber()});
}

Content Read(std::string_view text) {
    Content content;
    std::set<std::string> known;
    ForEachLine(text, [&](Line& line) {
        if (line.Indent() > 0) return ReadSound(line, content);
        // The key holds the kind as well, so a bus and a group may share a name, but two buses may
        // not.
        const std::string name = line.Word() + " " + line.Name();
        if (!known.insert(name).second) throw DataError("there is another " + name + " above");
        if (line.Word() == "bus")
            content.master.buses.push_back({"bus:/" + line.Name(), line.Number("volume", 1)});
        else if (line.Word() == "group")
            ReadGroup(line, content.master);
        else if (line.Word() == "snapshot")
            ReadSnapshot(line, content.master);
        else if (line.Word() == "bank")
            content.banks.push_back({line.Name(), {}, line.LineNumber()});
        else
            throw DataError("there is nothing like " + line.Word() + Only({"bank", "bus", "group", "snapshot"}));
    });
    return content;
}

}  // namespace

std::set<std::string> ListSounds(std::string_view text) {
    std::set<std::string> names;
    // The loop binds to a member of the temporary Content, which keeps all of it alive until the
    // loop ends.
    for (const NamedBank& bank : Read(text).banks)
        for (const Sound& sound : bank.sounds) names.insert(sound.name);
    return names;
}

core::Bytes MakeSoundConfig(std::string_view text, const Numbers& numbers) {
    const Content content = Read(text);
    media::SoundConfig config;
    config.master.name = "master";
    config.master.file = content.master.Write();
    config.masterStrings.name = "master.strings";
    config.masterStrings.file = SoundBank().Write();
    for (const NamedBank& bank : content.banks) {
        // The bank is pushed after its sounds, so the size of config.banks is its own index here:
        // 0 for the sounds of the first bank. Pushing it earlier would make them point to the next
        // one.
        for (const Sound& sound : bank.sounds)
            config.sounds.push_back({sound.name, sound.event.path, static_cast<int>(config.banks.size())});
        const int id = InLine(bank.line, [&] { return numbers.Resource(resource::ResType::eSound, bank.name); });
        config.banks.push_back({bank.name, bank.name, id});
    }
    core::QelmarStream stream;
    config.Transfer(stream, true);
    return std::move(*stream.DetachMemoryStream());
}

namespace {

core::Bytes ReadSound(const Sources& sources, const std::string& file) {
    // Decoding only checks the file; the bank gets the bytes as they were read. A tune has no such
    // bytes and is played into them below.
    if (!file.ends_with(".tune")) {
        core::Bytes sound = sources.Read(file);
        if (engine::DecodeSound(sound).samples.empty()) throw DataError(file + " can't be read as a sound");
        return sound;
    }
    return InSource(file, [&] { return PlayTune(sources.ReadText(file)); });
}

}  // namespace

core::Bytes MakeSoundBank(const Sources& sources, std::string_view text, const std::string& name) {
    const Content content = Read(text);
    const auto named = std::ranges::find(content.banks, name, &NamedBank::name);
    if (named == content.banks.end()) throw DataError("there is no bank " + name);
    SoundBank bank;
    for (const Sound& sound : named->sounds) {
        SoundBank::Event event = sound.event;
        // Events and samples grow in step, so the size before the push is the index of the sample
        // added below. A file that two sounds name is stored twice.
        event.sample = static_cast<std::uint32_t>(bank.samples.size());
        bank.events.push_back(event);
        bank.samples.push_back({0, 0, InLine(sound.line, [&] { return ReadSound(sources, sound.file); })});
    }
    return bank.Write();
}

}  // namespace sample
