#include "packer/Sounds.h"

#include <algorithm>
#include <sstream>

#include "core/stream/QelmarStream.h"
#include "engine/log/Error.h"
#include "engine/sound/Decode.h"
#include "engine/sound/SoundBank.h"
#include "engine/strings/Convert.h"
#include "media/bank/SoundConfig.h"
#include "packer/Names.h"
#include "packer/Tune.h"

namespace sample {
namespace {

using engine::DataError;
using engine::SoundBank;
using Words = std::vector<std::string>;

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

float Number(std::string_view text) {
    const auto number = engine::ParseNumber<float>(text);
    if (!number) throw DataError(std::string(text) + " is no number");
    return *number;
}

/// Its path in the client.
std::string BusOf(const std::string& name, const SoundBank& master) {
    const std::string path = "bus:/" + name;
    if (std::ranges::find(master.buses, path, &SoundBank::Bus::path) == master.buses.end())
        throw DataError("there is no bus " + name + " above");
    return path;
}

struct Setting {
    std::string name;
    float value = 0;
};
/// "volume=0.5". A word without a value is its name alone.
Setting Split(const std::string& word) {
    const std::size_t equals = word.find('=');
    if (equals == word.npos) return {word};
    return {word.substr(0, equals + 1), Number(std::string_view(word).substr(equals + 1))};
}

void ReadBus(const Words& words, SoundBank& master) {
    SoundBank::Bus bus{"bus:/" + words.at(1), 1};
    for (std::size_t i = 2; i < words.size(); ++i) {
        const Setting setting = Split(words[i]);
        if (setting.name != "volume=") throw DataError("a bus has no " + words[i] + Only({"volume="}));
        bus.volume = setting.value;
    }
    master.buses.push_back(bus);
}

void ReadGroup(const Words& words, SoundBank& master) {
    SoundBank::VolumeGroup group{"vca:/" + words.at(1), {}};
    for (std::size_t i = 2; i < words.size(); ++i) group.buses.push_back(BusOf(words[i], master));
    master.groups.push_back(group);
}

void ReadSnapshot(const Words& words, SoundBank& master) {
    SoundBank::Snapshot snapshot{"snapshot:/" + words.at(1), {}, 0};
    for (std::size_t i = 2; i < words.size(); ++i) {
        Setting setting = Split(words[i]);
        if (setting.name == "fade=") {
            snapshot.fade = setting.value;
        } else {
            if (setting.name.back() != '=') throw DataError("a snapshot has no " + words[i]);
            setting.name.pop_back();
            snapshot.buses.push_back({BusOf(setting.name, master), setting.value});
        }
    }
    master.snapshots.push_back(snapshot);
}

Sound ReadSound(const Words& words, int number, const std::string& bank, const SoundBank& master) {
    Sound sound{words.at(0), words.at(2), {}, number};
    SoundBank::Event& event = sound.event;
    event.path = "event:/" + bank + "/" + sound.name;
    event.bus = BusOf(words[1], master);
    for (std::size_t i = 3; i < words.size(); ++i) {
        const Setting setting = Split(words[i]);
        if (setting.name == "space")
            event.is3D = true;
        else if (setting.name == "loop")
            event.loop = true;
        else if (setting.name == "volume=")
            event.volume = setting.value;
        else if (setting.name == "fade=")
            event.fadeOut = setting.value;
        else
            throw DataError("a sound has no " + words[i] + Only({"fade=", "loop", "space", "volume="}));
    }
    return sound;
}

void ReadLine(const Words& words, int number, bool isIndented, Content& content) {
    if (isIndented) {
        if (content.banks.empty()) throw DataError("a sound needs a bank above it");
        for (const NamedBank& bank : content.banks)
            if (std::ranges::find(bank.sounds, words[0], &Sound::name) != bank.sounds.end())
                throw DataError("there is another sound " + words[0] + " above");
        NamedBank& bank = content.banks.back();
        bank.sounds.push_back(ReadSound(words, number, bank.name, content.master));
    } else if (words[0] == "bus") {
        ReadBus(words, content.master);
    } else if (words[0] == "group") {
        ReadGroup(words, content.master);
    } else if (words[0] == "snapshot") {
        ReadSnapshot(words, content.master);
    } else if (words[0] == "bank") {
        content.banks.push_back({words.at(1), {}, number});
    } else {
        throw DataError("there is nothing like " + words[0] + Only({"bank", "bus", "group", "snapshot"}));
    }
}

Content Read(std::string_view text) {
    Content content;
    std::istringstream lines{std::string(text)};
    int number = 0;
    for (std::string line; std::getline(lines, line);) {
        ++number;
        std::istringstream rest(line.substr(0, line.find("//")));
        Words words;
        for (std::string word; rest >> word;) words.push_back(word);
        if (words.empty()) continue;
        try {
            ReadLine(words, number, line[0] == ' ', content);
        } catch (const DataError& error) {
            throw DataError("line " + std::to_string(number) + ": " + error.what());
        } catch (const std::out_of_range&) {
            throw DataError("line " + std::to_string(number) + " ends early: " + line);
        }
    }
    return content;
}

}  // namespace

std::set<std::string> ListSounds(std::string_view text) {
    std::set<std::string> names;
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
    if (!file.ends_with(".tune")) {
        core::Bytes sound = sources.Read(file);
        if (engine::DecodeSound(sound).samples.empty()) throw DataError(file + " can't be read as a sound");
        return sound;
    }
    const std::string tune = sources.ReadText(file);
    try {
        return PlayTune(tune);
    } catch (const DataError& error) {
        throw DataError(file + ": " + error.what());
    }
}

}  // namespace

core::Bytes MakeSoundBank(const Sources& sources, std::string_view text, const std::string& name) {
    const Content content = Read(text);
    const auto named = std::ranges::find(content.banks, name, &NamedBank::name);
    if (named == content.banks.end()) throw DataError("there is no bank " + name);
    SoundBank bank;
    for (const Sound& sound : named->sounds) {
        SoundBank::Event event = sound.event;
        event.sample = static_cast<std::uint32_t>(bank.samples.size());
        bank.events.push_back(event);
        bank.samples.push_back({0, 0, InLine(sound.line, [&] { return ReadSound(sources, sound.file); })});
    }
    return bank.Write();
}

}  // namespace sample
