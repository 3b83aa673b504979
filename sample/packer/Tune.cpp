#include "packer/Tune.h"

#include <cmath>
#include <numbers>
#include <sstream>
#include <string>

#include "core/stream/QelmarStream.h"
#include "engine/base/Error.h"

namespace sample {
namespace {

constexpr int kRate = 22050;

/// Hertz, 0 for a rest and -1 for what is no note.
double Frequency(const std::string& note) {
    if (note == "-") return 0;
    constexpr std::string_view kNames = "C D EF G A B";
    const std::size_t step = note.empty() ? kNames.npos : kNames.find(note[0]);
    if (note.size() < 2 || step == kNames.npos || note[0] == ' ' || !std::isdigit(note.back())) return -1;
    const int key = static_cast<int>(step) + (note[1] == '#') + 12 * (note.back() - '0');
    return 440 * std::exp2((key - 57) / 12.0);  // 57 is A4
}

/// Like a struck bell: three tones, of which the higher ones end sooner.
double Bell(double frequency, double seconds) {
    double sum = 0;
    for (const double tone : {1.0, 2.76, 5.4})
        sum += std::sin(2 * std::numbers::pi * frequency * tone * seconds) * std::exp(-3 * tone * seconds) / tone;
    return sum * 0.6;
}

}  // namespace

core::Bytes PlayTune(std::string_view text) {
    core::QelmarStream samples;
    std::istringstream lines{std::string(text)};
    int number = 0;
    for (std::string line; std::getline(lines, line);) {
        ++number;
        std::istringstream words(line.substr(0, line.find("//")));
        std::string note;
        double seconds = 0;
        if (!(words >> note)) continue;
        const double frequency = Frequency(note);
        if (frequency < 0 || !(words >> seconds) || !(seconds > 0 && seconds < 60))
            throw engine::DataError("line " + std::to_string(number) + " is no note: " + line);
        for (int i = 0; i < seconds * kRate; ++i)
            samples.WriteShort(static_cast<std::int16_t>(32000 * Bell(frequency, i / double{kRate}) / 1.6));
    }
    const int size = static_cast<int>(samples.Length());
    core::QelmarStream file;
    file.WriteUTF8Chars("RIFF");
    file.WriteInt(36 + size);
    file.WriteUTF8Chars("WAVEfmt ");
    file.WriteInt(16);
    file.WriteShort(1);  // plain numbers
    file.WriteShort(1);  // channel
    file.WriteInt(kRate);
    file.WriteInt(2 * kRate);
    file.WriteShort(2);
    file.WriteShort(16);
    file.WriteUTF8Chars("data");
    file.WriteInt(size);
    file.CopyTo(samples);
    return std::move(*file.DetachMemoryStream());
}

}  // namespace sample
