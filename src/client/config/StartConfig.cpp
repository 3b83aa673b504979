#include "client/config/StartConfig.h"

#include <algorithm>
#include <chrono>
#include <map>
#include <variant>

#include "client/config/BuildConfig.h"
#include "client/config/ConfigLines.h"
#include "core/config/ServerConfig.h"
#include "data/table/ConvertUtil.h"
#include "engine/log/Log.h"

namespace client {
namespace {

struct Number {
    int* field;
    bool isStrict;
};
using StartField = std::variant<Number, std::string*>;

/// The versions of scripts, native code and skins decide about updates, so they must be numbers.
const std::map<std::string_view, StartField>& StartFields() {
    static const std::map<std::string_view, StartField> s_fields = {
        {"codeVersion", Number{&StartConfig::codeVersion, false}},
        {"csvVersion", Number{&StartConfig::csvVersion, false}},
        {"resVersion", Number{&StartConfig::resVersion, false}},
        {"download_no_alert_size", Number{&BuildConfig::DOWNLOAD_NO_ALERT_SIZE, false}},
        {"luaVersion", Number{&StartConfig::luaVersion, true}},
        {"tag", Number{&StartConfig::tag, true}},
        {"natcode_code_v", Number{&StartConfig::natcodeVersion, true}},
        {"skinVersion", Number{&StartConfig::skinVersion, true}},
        {"serverVersion", &StartConfig::serverVersion},
        {"appVersionStr", &StartConfig::appVersionStr},
        {"minAppVersion", &StartConfig::minAppVersion},
        {"language", &StartConfig::language},
    };
    return s_fields;
}

/// False where the value is no number but has to be one.
bool Fits(const StartField& field, const std::string& value) {
    const auto* number = std::get_if<Number>(&field);
    return !number || !number->isStrict || engine::ParseNumber<std::int32_t>(value);
}

void Set(const StartField& field, const std::string& value) {
    if (const auto* text = std::get_if<std::string*>(&field))
        **text = value;
    else
        *std::get<Number>(field).field = data::ConvertUtil::ParseIntOrKeyword(value);
}

}  // namespace

std::string StartConfig::FileName() {
    const char* name = BuildConfig::StartConfigCeshi    ? "start_config_ceshi.txt"
                       : BuildConfig::StartConfigKaoShi ? "start_config_pass.txt"
                                                        : "start_config.txt";
    return BuildConfig::GetSplitPackageUrlAdd() + name;
}

std::vector<std::string> StartConfig::Urls(const std::string& fileName) {
    std::vector<std::string> urls = core::ServerConfig::s_sourceAddress.value_or(std::vector{BuildConfig::ZLUrl});
    for (std::string& url : urls) url += "/" + fileName;
    return urls;
}

std::optional<int> StartConfig::Parse(const std::string& text) {
    const std::vector<ConfigLine> lines = SplitConfig(text);
    // The login page of some network can be a single line, with a "=" in it.
    if (std::ranges::none_of(lines, [](const ConfigLine& line) { return StartFields().contains(line.key); })) {
        engine::Log::Error(FileName() + "格式不正确 it has no setting");
        return 0;
    }
    for (const ConfigLine& line : lines) {
        auto field = StartFields().find(line.key);
        if (line.isWhole && (field == StartFields().end() || Fits(field->second, line.value))) continue;
        engine::Log::Error(FileName() + "格式不正确 行：" + std::to_string(line.index));
        return line.index;
    }
    for (const ConfigLine& line : lines)
        if (auto field = StartFields().find(line.key); field != StartFields().end()) Set(field->second, line.value);
    content = text;
    loadedConfig = true;
    return std::nullopt;
}

bool StartConfig::CompareServerVersion(const std::string& a, const std::string& b) {
    auto dense = [](std::string text) {
        std::erase_if(text, [](char c) { return c == ' ' || c == '\n' || c == '\t'; });
        return text;
    };
    return dense(a) == dense(b);
}

bool StartConfig::InKaoShiTime() {
    if (reviewState < 0) reviewState = std::chrono::system_clock::now() <= SplitPackageConst::KaoShiEndTime;
    return reviewState == 1;
}

}  // namespace client
