#include "tools/scene/EditorFiles.h"

#include <algorithm>
#include <filesystem>

#include "core/config/ProjectConfig.h"
#include "core/stream/QelmarStream.h"
#include "core/text/TextHelper.h"
#include "engine/files/File.h"
#include "engine/host/Application.h"
#include "engine/log/Error.h"
#include "engine/strings/Convert.h"
#include "media/sound/SoundSingleton.h"
#include "object/motion/AnimationEvents.h"
#include "render/depth/Glow.h"
#include "render/posteffect/ScreenEffects.h"

namespace tools {
namespace {

constexpr struct {
    std::string_view name, folder, file;
} kDefaults[] = {{"defaulttex", "/tessarkdata/errorres/", "defaulttex.png"},
                 {"mat_default_sprite", "/tessarkdata/default/", "mat_default_sprite.mat"}};

int Number(const std::string& text) {
    const auto number = engine::ParseNumber<std::int32_t>(text);
    if (!number) throw engine::ArgumentError("\"" + text + "\" is no number");
    return *number;
}

}  // namespace

std::string GetDefaultAssetFolder(std::string_view name) {
    for (const auto& each : kDefaults)
        if (each.name == name) return core::ProjectConfig::Project() + std::string(each.folder);
    return "";
}

std::string GetDefaultAssetPath(std::string_view name, bool relative) {
    for (const auto& each : kDefaults)
        if (each.name == name)
            return (relative ? "" : engine::Application::DataFolder()) + GetDefaultAssetFolder(name) +
                   std::string(each.file);
    return "";
}

std::optional<std::vector<TemplateSlot>> ParseTemplate(std::string_view form, std::string_view input) {
    std::vector<TemplateSlot> slots;
    std::vector<std::string_view> literals;
    const auto addLiteral = [&](std::string_view text) {
        if (!text.empty()) literals.push_back(text);
    };
    std::size_t at = 0;
    for (std::size_t open; (open = form.find("{-", at)) != form.npos;) {
        const std::size_t close = form.find("-}", open + 1), next = form.find("{-", open + 1);
        if (close == form.npos || next < close) return std::nullopt;
        addLiteral(form.substr(at, open - at));
        slots.push_back({std::string(form.substr(open + 2, std::max(close, open + 2) - open - 2)), std::nullopt});
        at = close + 2;
    }
    if (form.find("-}", at) != form.npos) return std::nullopt;
    addLiteral(form.substr(at));
    if (literals.size() < slots.size()) return std::nullopt;
    std::size_t place = 0;
    for (std::size_t i = 0; i < slots.size(); ++i) {
        const std::size_t literal = input.find(literals[i], place);
        if (literal == input.npos) return std::nullopt;
        place = literal + literals[i].size();
        const std::size_t end = i + 1 < literals.size() ? input.find(literals[i + 1], place) : input.size();
        if (end == input.npos) return std::nullopt;
        slots[i].Value = std::string(input.substr(place, end - place));
    }
    return slots;
}

void LoadAnimationEventFile(const std::string& path) {
    if (!std::filesystem::exists(path)) return;
    core::QelmarStream stream(engine::File::ReadBytes(path));
    object::AnimEventFile file;
    file.Transfer(stream);
    std::move(file).Install();
}

const std::map<int, const engine::Type*>& PostEffectKinds() {
    static const std::map<int, const engine::Type*> kinds = {{1, &engine::TypeOf<render::Bloom>()},
                                                             {7, &engine::TypeOf<render::DepthOfField>()}};
    return kinds;
}

void SoundNameTable::Load(std::map<int, std::string>& names) {
    const auto* player = media::SoundSingleton::Instance;
    const auto* sounds = player ? player->GetSoundTable() : nullptr;
    if (!names_ && sounds) {
        names_.emplace();
        for (const auto& [name, sound] : *sounds) names_->emplace(++s_lastKey, sound->name());
    }
    if (names_ && names.empty()) names = *names_;
}

void EditorSampleRecord::Parse(const std::vector<std::string>& fields) {
    if (fields.size() < 11) throw engine::ArgumentError("a sample has eleven fields");
    EditorSampleRecord read;
    read.id = Number(fields[0]);
    read.name = fields[1];
    for (std::size_t i = 0; i < 3; ++i) read.numbers[i] = Number(fields[2 + i]);
    read.type = Number(fields[5]);
    read.res = fields[6];
    read.x = Number(fields[7]);
    read.y = Number(fields[8]);
    if (fields[9].size() < 2) throw engine::ArgumentError("\"" + fields[9] + "\" is no list");
    for (const std::string& number : core::TextHelper::Split(fields[9].substr(1, fields[9].size() - 2), ","))
        read.list.push_back(Number(number));
    read.rest = fields[10];
    *this = std::move(read);
}

}  // namespace tools
