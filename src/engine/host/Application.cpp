#include "engine/host/Application.h"

#include <cerrno>
#include <cstdlib>
#include <cstring>
#include <filesystem>
#include <map>
#include <optional>
#include <utility>
#include <vector>

#include <SDL.h>
#include <unistd.h>

#include "engine/files/File.h"
#include "engine/host/Preferences.h"
#include "engine/host/Steps.h"
#include "engine/log/Error.h"
#include "engine/log/Log.h"
#include "engine/scene/Frame.h"
#include "engine/window/Window.h"

namespace engine {
namespace {

struct Program {
    std::optional<Application::Settings> settings;
    Application::Ending wanted = Application::Ending::None, ended = Application::Ending::None;
    bool focused = true, runsInBackground = false;
    std::string clipboard;
    std::map<std::string, bool> answers, permissions;
};
Program& GetProgram() {
    static Program& program = *new Program;
    return program;
}

/// A folder of the user's own kind, from the variable that names its place or from the home folder.
std::string UserFolder(const char* variable, const char* inHome, const std::string& name) {
    const char* place = std::getenv(variable);
    if (place && *place) return std::string(place) + "/" + name;
    const char* home = std::getenv("HOME");
    return (home && *home ? home + std::string("/") + inHome : std::filesystem::temp_directory_path().string()) + "/" +
           name;
}

void Complete(Application::Settings& settings) {
    std::error_code ignored;
    std::string program = std::filesystem::read_symlink("/proc/self/exe", ignored).parent_path().string();
    if (settings.dataFolder.empty()) settings.dataFolder = program + "/data";
    if (settings.packageFolder.empty()) settings.packageFolder = program + "/package";
    if (settings.persistentFolder.empty())
        settings.persistentFolder = UserFolder("XDG_DATA_HOME", ".local/share", settings.identifier);
    if (settings.cacheFolder.empty())
        settings.cacheFolder = UserFolder("XDG_CACHE_HOME", ".cache", settings.identifier);
    for (std::string* folder :
         {&settings.dataFolder, &settings.packageFolder, &settings.persistentFolder, &settings.cacheFolder})
        while (folder->size() > 1 && folder->back() == '/') folder->pop_back();
}

void MakeFolders(const Application::Settings& settings) {
    for (const std::string& folder : {settings.persistentFolder, settings.cacheFolder}) {
        std::error_code error;
        std::filesystem::create_directories(folder, error);
        if (error) Log::Error("can't make the folder " + folder + ": " + error.message());
    }
}

const Application::Settings& GetSettings() {
    Program& program = GetProgram();
    if (!program.settings) Complete(program.settings.emplace());  // who only asks leaves nothing in the user's folders
    return *program.settings;
}

void Wish(Application::Ending ending) {
    Program& program = GetProgram();
    if (program.wanted == Application::Ending::None) program.wanted = ending;
}

}  // namespace

void SetFocused(bool focused) {
    GetProgram().focused = focused;
    Frame::Send(Frame::Event::Focus, focused);
}

void ForgetEnding() {
    GetProgram().wanted = GetProgram().ended = Application::Ending::None;
}

void AskForEnd() {
    Program& program = GetProgram();
    if (program.wanted == Application::Ending::None) program.wanted = Application::Ending::Quit;
}

void FinishEnding() {
    Program& program = GetProgram();
    if (program.wanted == Application::Ending::None || program.ended != Application::Ending::None) return;
    Frame::Send(Frame::Event::Quit);
    program.ended = program.wanted;
    Preferences::Save();
}

namespace Application {

void SetUp(Settings settings) {
    Complete(settings);
    MakeFolders(settings);
    GetProgram().settings = std::move(settings);
}

RuntimePlatform Platform() {
    return GetSettings().platform;
}
bool IsEditor() {
    return Platform() >= RuntimePlatform::WindowsEditor;
}
bool IsPhone() {
    return Platform() == RuntimePlatform::Android || Platform() == RuntimePlatform::IPhonePlayer;
}
bool IsPlaying() {
    return GetSettings().playing;
}
const std::string& Identifier() {
    return GetSettings().identifier;
}
const std::string& Version() {
    return GetSettings().version;
}

const std::string& DataFolder() {
    return GetSettings().dataFolder;
}
const std::string& PackageFolder() {
    return GetSettings().packageFolder;
}
const std::string& PersistentFolder() {
    return GetSettings().persistentFolder;
}
const std::string& CacheFolder() {
    return GetSettings().cacheFolder;
}

void Quit() {
    Wish(Ending::Quit);
}
void Restart() {
    Wish(Ending::Restart);
}
Ending Ended() {
    return GetProgram().ended;
}

void Relaunch() {
    std::string line = File::ReadText("/proc/self/cmdline");
    std::vector<char*> arguments;
    for (std::size_t i = 0; i < line.size(); i += std::strlen(&line[i]) + 1) arguments.push_back(&line[i]);
    arguments.push_back(nullptr);
    execv("/proc/self/exe", arguments.data());
    throw Error(std::string("can't start again: ") + std::strerror(errno));
}

bool IsFocused() {
    return GetProgram().focused;
}
void SetRunInBackground(bool run) {
    GetProgram().runsInBackground = run;
}
bool RunsInBackground() {
    return GetProgram().runsInBackground;
}

std::string Clipboard() {
    if (!Window::IsOpen()) return GetProgram().clipboard;
    char* text = SDL_GetClipboardText();
    std::string copy = text ? text : "";
    SDL_free(text);
    return copy;
}

void SetClipboard(const std::string& text) {
    GetProgram().clipboard = text;
    if (Window::IsOpen()) SDL_SetClipboardText(text.c_str());
}

void OpenUrl(const std::string& url) {
    if (!Window::IsOpen() || Window::IsHeadless()) {
        Log::Info("Would open " + url);
    } else if (url.empty() || url[0] == '-') {
        Log::Warning("That is no address to open: " + url);
    } else if (SDL_OpenURL(url.c_str()) != 0) {
        Log::Warning("Can't open " + url + ": " + SDL_GetError());
    }
}

std::string CultureName() {
    for (const char* variable : {"LC_ALL", "LC_MESSAGES", "LANG"}) {
        const char* value = std::getenv(variable);
        if (!value || !*value) continue;
        std::string name(value, std::strcspn(value, ".@"));
        if (name == "C" || name == "POSIX") return "";
        if (std::size_t place = name.find('_'); place != std::string::npos) name[place] = '-';
        return name;
    }
    return "";
}

namespace {
struct LanguageRow {
    std::string_view culture;  ///< how its names begin
    SystemLanguage language;
    std::string_view name;
};
constexpr LanguageRow kLanguages[] = {
    {"zh-CN", SystemLanguage::ChineseSimplified, "ChineseSimplified"},
    {"zh-SG", SystemLanguage::ChineseSimplified, "ChineseSimplified"},
    {"zh-TW", SystemLanguage::ChineseTraditional, "ChineseTraditional"},
    {"zh-HK", SystemLanguage::ChineseTraditional, "ChineseTraditional"},
    {"zh-MO", SystemLanguage::ChineseTraditional, "ChineseTraditional"},
    {"zh", SystemLanguage::Chinese, "Chinese"},
    {"en", SystemLanguage::English, "English"},
    {"fr", SystemLanguage::French, "French"},
    {"de", SystemLanguage::German, "German"},
    {"ja", SystemLanguage::Japanese, "Japanese"},
    {"ko", SystemLanguage::Korean, "Korean"},
    {"pt", SystemLanguage::Portuguese, "Portuguese"},
    {"ru", SystemLanguage::Russian, "Russian"},
    {"es", SystemLanguage::Spanish, "Spanish"},
    {"th", SystemLanguage::Thai, "Thai"},
    {"tr", SystemLanguage::Turkish, "Turkish"},
    {"vi", SystemLanguage::Vietnamese, "Vietnamese"},
};
}  // namespace

SystemLanguage Language() {
    std::string culture = CultureName();
    for (const LanguageRow& row : kLanguages)
        if (culture == row.culture || culture.starts_with(std::string(row.culture) + "-")) return row.language;
    return SystemLanguage::Unknown;
}

std::string_view LanguageName(SystemLanguage language) {
    for (const LanguageRow& row : kLanguages)
        if (row.language == language) return row.name;
    return "Unknown";
}

bool HasPermission(const std::string& permission) {
    return GetProgram().permissions[permission];
}
void RequestPermission(const std::string& permission) {
    auto answer = GetProgram().answers.find(permission);
    GetProgram().permissions[permission] = answer == GetProgram().answers.end() || answer->second;
}
void SetPermissionAnswer(const std::string& permission, bool granted) {
    GetProgram().answers[permission] = granted;
}

}  // namespace Application
}  // namespace engine
