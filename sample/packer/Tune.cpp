/*
 * Turns the lines of a tune into the bytes of a 16-bit WAV file. PlayTune goes through the text
 * once and keeps the instrument and the place that the latest lines have set; each note asks the
 * instrument's function for one value per sample. These are gathered before they are written,
 * because a single "at" anywhere makes the whole file stereo and the header needs the size of the
 * samples.
 */
#include "packer/Tune.h"

#include <algorithm>
#include <cmath>
#include <numbers>
#include <string>
#include <vector>

#include "core/stream/QelmarStream.h"
#include "engine/log/Error.h"
#include "packer/Lines.h"
#include "packer/Names.h"

namespace sample {
namespace {

constexpr int kRate = 22050;

/// Hertz, 0 for a rest and -1 for what is no note.
double Frequency(const std::string& note) {
    if (note == "-") return 0;
    // A letter's position here is its distance from C in semitones, with blanks where the sharps
    // are: A is 9, so A4 gives 9 + 48 = 57 and 440 Hertz. C#5 gives 0 + 1 + 60 = 61, about 554
    // Hertz.
    constexpr std::string_view kNames = "C D EF G A B";
    const std::size_t step = note.empty() ? kNames.npos : kNames.find(note[0]);
    // The length is tested before note[1] is read below. A blank has to be refused on its own,
    // because the names contain blanks.
    if (note.size() < 2 || step == kNames.npos || note[0] == ' ' || !std::isdigit(note.back())) return -1;
    const int key = static_cast<int>(step) + (note[1] == '#') + 12 * (note.back() - '0');
    return 440 * std::exp2((key - 57) / 12.0);  // 57 is A4
}

/// A moment of a note, from -1 to 1.
struct Moment {
    double frequency, seconds, length;

    double Wave(double tone) const { return std::sin(2 * std::numbers::pi * frequency * tone * seconds); }
    /// Rises at the beginning and falls at the end, in so many seconds each.
    double Swell(double edge) const { return std::clamp(std::min(seconds, length - seconds) / edge, 0.0, 1.0); }
};

/// Three tones, of which the higher ones end sooner.
double Bell(const Moment& at) {
    double sum = 0;
    for (const double tone : {1.0, 2.76, 5.4}) sum += at.Wave(tone) * std::exp(-3 * tone * at.seconds) / tone;
    return sum * 0.375;
}

double Flute(const Moment& at) {
    return at.Swell(0.06) * (0.5 * at.Wave(1) + 0.08 * at.Wave(2) + 0.05 * at.Wave(3));
}

double Horn(const Moment& at) {
    double sum = 0;
    for (int tone = 1; tone < 9; ++tone) sum += at.Wave(tone) / tone;
    // A note shorter than 0.7 seconds doesn't reach full loudness: at 0.5 seconds its middle gets
    // 0.25 / 0.35, about 0.71.
    return at.Swell(0.35) * sum * 0.45;
}

/// Water that comes and goes: noise, the brighter the higher the note is.
double Surf(const Moment& at) {
    const auto random = [](double place) {
        const double value = std::sin(place * 12.9898) * 43758.5453;
        return 2 * (value - std::floor(value)) - 1;
    };
    const double place = at.seconds * at.frequency, step = std::floor(place);
    const double wave = std::sin(std::numbers::pi * at.seconds / at.length);
    // A new random value comes as often in a second as the frequency says, with a straight line
    // between two of them. The loudness goes from 0.15 at the ends to 0.9 in the middle.
    return (0.15 + 0.75 * wave * wave) * std::lerp(random(step), random(step + 1), place - step);
}

/// A knock.
double Wood(const Moment& at) {
    return at.Swell(0.002) * std::exp(-50 * at.seconds) * (0.35 * at.Wave(1) + 0.2 * at.Wave(1.6));
}

struct Instrument {
    std::string_view name;
    double (*play)(const Moment& at);
};
constexpr Instrument kInstruments[] = {
    {"bell", Bell}, {"flute", Flute}, {"horn", Horn}, {"surf", Surf}, {"wood", Wood}};

}  // namespace

core::Bytes PlayTune(std::string_view text) {
    struct Heard {
        double value, place;
    };
    std::vector<Heard> heard;
    double place = 0;
    bool isStereo = false;
    const Instrument* instrument = kInstruments;
    ForEachLine(text, [&](Line& line) {
        if (line.Word() == "with") {
            instrument = std::ranges::find(kInstruments, line.Name(), &Instrument::name);
            if (instrument == std::end(kInstruments))
                throw engine::DataError("there is no instrument " + line.Name() +
                                        Only({"bell", "flute", "horn", "surf", "wood"}));
            return;
        }
        if (line.Word() == "at") {
            place = line.NumberedName<double>();
            if (!(std::abs(place) <= 1)) throw engine::DataError("a place goes from -1 to 1");
            isStereo = true;
            return;
        }
        const double frequency = Frequency(line.Word()), seconds = line.NumberedName<double>(0, "its seconds");
        if (frequency < 0) throw engine::DataError("there is no note " + line.Word());
        if (!(seconds > 0 && seconds < 60)) throw engine::DataError("a note has up to 60 seconds");
        // Half a second gives 11025 samples. Rests are stored as zeros, since they take time as
        // well.
        for (int i = 0; i < seconds * kRate; ++i)
            heard.push_back({frequency > 0 ? instrument->play({frequency, i / double{kRate}, seconds}) : 0, place});
    });
    if (heard.empty()) throw engine::DataError("there is no note in it");
    core::QelmarStream samples;
    // No instrument goes beyond 0.9, so 32000 times its value fits into 16 bits.
    const auto write = [&](double value) { samples.WriteShort(static_cast<std::int16_t>(32000 * value)); };
    for (const Heard& moment : heard) {
        // Goes from 0 at the left to a quarter turn at the right, where the squares of cosine and
        // sine add up to 1. For -0.5 the left gets 0.92 and the right 0.38.
        const double angle = (moment.place + 1) * std::numbers::pi / 4;  // equally loud everywhere
        write(isStereo ? moment.value * std::cos(angle) : moment.value);
        if (isStereo) write(moment.value * std::sin(angle));
    }
    const int channels = isStereo ? 2 : 1;
    const int size = static_cast<int>(samples.Length());
    core::QelmarStream file;
    file.WriteUTF8Chars("RIFF");
    // Counts what follows this number: 36 of the header's 44 bytes, and the samples.
    file.WriteInt(36 + size);
    file.WriteUTF8Chars("WAVEfmt ");
    file.WriteInt(16);
    file.WriteShort(1);  // plain numbers
    file.WriteShort(static_cast<std::int16_t>(channels));
    file.WriteInt(kRate);
    file.WriteInt(2 * channels * kRate);
    file.WriteShort(static_cast<std::int16_t>(2 * channels));
    file.WriteShort(16);
    file.WriteUTF8Chars("data");
    file.WriteInt(size);
    file.CopyTo(samples);
    return std::move(*file.DetachMemoryStream());
}

}  // namespace sample
