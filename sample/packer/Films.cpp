/*
 * Turns a text script into a finished film: still pictures over which the view glides, captions
 * along the lower edge, and a tune if one is named. The script is read whole before anything is
 * drawn, so a mistake in its wording throws before the first frame. Each picture is then decoded,
 * cut to a moving view and added frame by frame with fades. The sound comes last, because its
 * longest length is the sum of the pictures' seconds.
 */
#include "packer/Films.h"

#include <algorithm>
#include <cmath>
#include <string>
#include <vector>

#include "core/stream/QelmarStream.h"
#include "engine/graphics/Picture.h"
#include "engine/log/Error.h"
#include "engine/strings/Utf8.h"
#include "engine/text/Font.h"
#include "films/FilmFile.h"
#include "packer/Lines.h"
#include "packer/Names.h"
#include "packer/Tune.h"

namespace sample {
namespace {

using engine::DataError;

/// Where the view is: its middle and its width, as parts of the picture.
struct FilmView {
    // y counts from the upper edge. The height isn't kept, as it follows from the width and the
    // film's shape.
    float x = 0.5f, y = 0.5f, width = 1;
};

struct FilmPicture {
    std::string file{};
    float seconds = 0;
    FilmView from{}, to{};
    // Kept because the picture is decoded and drawn only after the whole script is read, when its
    // line is no longer at hand.
    int line = 0;
    std::vector<std::string> lines{};
};

struct FilmScript {
    std::string sound;
    int soundLine = 0;
    std::vector<FilmPicture> pictures;
};

FilmView ReadView(const std::string& text) {
    const std::vector<float> parts = SplitNumbers("a view", text, 3, 3);
    // Written as "not all within" so that NaN is refused too. Zero is refused and 1 is allowed.
    if (!std::ranges::all_of(parts, [](float part) { return part > 0 && part <= 1; }))
        throw DataError("this is no view: " + text);
    return {parts[0], parts[1], parts[2]};
}

void ReadFilmLine(Line& line, FilmScript& film) {
    if (line.Word() == "sound") {
        film.sound = line.Name(0, "a tune");
        film.soundLine = line.LineNumber();
    } else if (line.Word() == "picture") {
        FilmPicture& picture = film.pictures.emplace_back();
        picture.file = line.Name(0, "a file");
        picture.seconds = line.NumberedName<float>(1, "its seconds");
        // Both ends are excluded, so 60 itself throws; NaN fails the test as well.
        if (!(picture.seconds > 0 && picture.seconds < 60)) throw DataError("a picture has up to 60 seconds");
        picture.from = ReadView(line.Name(2, "a view to begin with"));
        picture.to = ReadView(line.Name(3, "a view to end with"));
        picture.line = line.LineNumber();
    } else {
        throw DataError("a film has no " + line.Word() + Only({"picture", "sound"}));
    }
    line.CheckAllUsed();
}

FilmScript ReadFilm(std::string_view text) {
    FilmScript film;
    ForEachText(text, [&](const std::string& each, int number) {
        // A line that starts with a space is caption text for the latest picture; its leading
        // spaces are dropped and the rest stays as it is.
        if (each[0] != ' ') {
            Line line(each, number);
            return ReadFilmLine(line, film);
        }
        if (film.pictures.empty()) throw DataError("there is no picture for this");
        film.pictures.back().lines.push_back(each.substr(each.find_first_not_of(' ')));
    });
    if (film.pictures.empty()) throw DataError("there is no picture in it");
    return film;
}

/// The lowest rows of the film, with the text in their middle.
std::vector<std::uint8_t> DrawCaption(engine::Font& font, const std::vector<std::string>& lines) {
    constexpr int kSize = 20, kLine = 30, kBelow = 20;
    // Two lines give 20 + 2 * 30 = 80 rows. Without lines, 20 empty rows remain.
    const int rows = kBelow + kLine * static_cast<int>(lines.size());
    std::vector<std::uint8_t> caption(static_cast<std::size_t>(FilmFile::kWidth * rows));
    const auto* sheet = static_cast<const engine::Texture2D*>(font.MainTexture());
    // The baseline of the first line is row 22, which leaves 8 rows of the line for what hangs
    // below it, as in "g".
    int base = kLine - 8;
    for (const std::string& line : lines) {
        std::vector<engine::CharacterInfo> characters;
        int width = 0;
        for (std::size_t place = 0; place < line.size();) {
            engine::CharacterInfo info;
            // Characters that the font can't give are left out and take no width.
            if (!font.GetCharacterInfo(engine::NextCharacter(line, place), info, kSize)) continue;
            characters.push_back(info);
            width += info.advance;
        }
        int pen = (FilmFile::kWidth - width) / 2;
        for (const engine::CharacterInfo& info : characters) {
            // Rounded, since a product that falls just short of a whole pixel would otherwise be
            // cut to the one before.
            const auto left = static_cast<int>(std::lround(info.uvBottomLeft.x * static_cast<float>(sheet->Width()))),
                       bottom =
                           static_cast<int>(std::lround(info.uvBottomLeft.y * static_cast<float>(sheet->Height())));
            for (int y = info.minY; y < info.maxY; ++y)
                for (int x = info.minX; x < info.maxX; ++x) {
                    // Glyphs count y upwards from the baseline, the caption counts rows downwards,
                    // hence the minus.
                    const int column = pen + x, row = base - y;
                    if (column < 0 || column >= FilmFile::kWidth || row < 0 || row >= rows) continue;
                    caption[static_cast<std::size_t>(row * FilmFile::kWidth + column)] =
                        sheet->GetPixel(left + x - info.minX, bottom + y - info.minY).a;
                }
            pen += info.advance;
        }
        base += kLine;
    }
    return caption;
}

/// Darkens at both ends.
void AddFilmPicture(FilmFile& film, const Sources& sources, const FilmPicture& picture, engine::Font& font) {
    constexpr float kFade = 0.5f;  // seconds
    engine::Picture::Pixels pixels;
    if (!engine::Picture::Decode(sources.Read(picture.file), pixels)) throw DataError(picture.file + kNoPicture);
    const std::vector<std::uint8_t> caption = DrawCaption(font, picture.lines);
    // 2.5 seconds give 37 frames, and even the shortest picture gets one.
    const int count = std::max(1, static_cast<int>(picture.seconds * FilmFile::kPerSecond));
    for (int i = 0; i < count; ++i) {
        // `part` starts at 0 and stays below 1. `smooth` makes the glide start and end gently:
        // 0.25 becomes 0.15625, and 0.5 stays 0.5.
        const float part = static_cast<float>(i) / static_cast<float>(count), smooth = part * part * (3 - 2 * part);
        const FilmView view{std::lerp(picture.from.x, picture.to.x, smooth),
                            std::lerp(picture.from.y, picture.to.y, smooth),
                            std::lerp(picture.from.width, picture.to.width, smooth)};
        // Half of a picture 1600 wide is 800 by 800 * 480 / 848 = 452 pixels. A low picture limits
        // the height, so the view can't reach beyond it.
        const int width = std::max(16, static_cast<int>(view.width * static_cast<float>(pixels.width))),
                  height = std::min(width * FilmFile::kHeight / FilmFile::kWidth, pixels.height);
        const auto place = [](float middle, int size, int all) {
            // Pushes a view that would stick out back inside: a middle of 0.1 in 1600 pixels with
            // size 800 gives -240, which becomes 0.
            return std::clamp(static_cast<int>(middle * static_cast<float>(all)) - size / 2, 0, all - size);
        };
        // Rows run upwards in memory, and downwards in a film.
        const int left = place(view.x, width, pixels.width), top = place(view.y, height, pixels.height);
        // The upper left pixel of the view. The negative stride below leads from it to the rows
        // beneath, which lie earlier in memory.
        const engine::Color32* corner =
            &pixels.colors[static_cast<std::size_t>((pixels.height - 1 - top) * pixels.width + left)];
        const float seconds = part * picture.seconds;
        // Light is 0 in the first frame, 0.5 after a quarter of a second and 1 from half a second
        // on, then falls likewise towards the end. A picture shorter than a second never gets
        // fully bright.
        film.AddPicture({reinterpret_cast<const std::uint8_t*>(corner), width, height,
                         -pixels.width * static_cast<int>(sizeof(engine::Color32))},
                        std::min({1.0f, seconds / kFade, (picture.seconds - seconds) / kFade}), caption);
    }
}

// Expects a wave of one channel with 16-bit samples behind a head of 44 bytes; a shorter one would
// make the subtraction below wrap around. A tune longer than the film is cut, a shorter one is not
// filled up.
void AddFilmSound(FilmFile& film, const core::Bytes& wave, float seconds) {
    constexpr std::size_t kHead = 44, kRatePlace = 24;
    core::QelmarStream stream(wave);
    stream.Seek(kRatePlace);
    const int rate = stream.ReadInt();
    stream.Seek(kHead);
    std::vector<float> samples(
        std::min((wave.size() - kHead) / 2, static_cast<std::size_t>(seconds * static_cast<float>(rate))));
    for (float& sample : samples) sample = stream.ReadShort() / 32767.0f;
    film.AddSound(samples, rate);
}

}  // namespace

core::Bytes MakeFilm(const Sources& sources, std::string_view text) {
    const FilmScript script = ReadFilm(text);
    const std::unique_ptr<FilmFile> film = FilmFile::Make();
    const engine::Handle<engine::Font> font = engine::Create<engine::Font>();
    float seconds = 0;
    for (const FilmPicture& picture : script.pictures) {
        InLine(picture.line, [&] { AddFilmPicture(*film, sources, picture, *font); });
        seconds += picture.seconds;
    }
    // Fetched while the font still exists, since the way to the shader leads through its material.
    const engine::Handle<engine::Shader> shader = font->GetMaterial()->GetShader();
    engine::DestroyImmediate(font);
    engine::DestroyImmediate(shader);  // nobody else draws yet
    if (!script.sound.empty())
        InLine(script.soundLine, [&] { AddFilmSound(*film, PlayTune(sources.ReadText(script.sound)), seconds); });
    return film->Finish();
}

}  // namespace sample
