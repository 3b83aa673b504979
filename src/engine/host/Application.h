#pragma once

#include <string>
#include <string_view>

namespace engine {

/// What the client is told that it runs on.
enum class RuntimePlatform {
    WindowsPlayer,
    IPhonePlayer,
    Android,
    WebGLPlayer,
    Other,
    WindowsEditor,
    MacEditor,
    LinuxEditor
};

/// The numbers are fixed. Languages without one are Unknown.
enum class SystemLanguage {
    Chinese = 6,
    English = 10,
    French = 14,
    German = 15,
    Japanese = 22,
    Korean = 23,
    Portuguese = 28,
    Russian = 30,
    Spanish = 34,
    Thai = 36,
    Turkish = 37,
    Vietnamese = 39,
    ChineseSimplified = 40,
    ChineseTraditional = 41,
    Unknown = 42
};

/// The program as a whole. Main thread only, except for the folders, identifier and version, which any
/// thread may read once the program is set up.
namespace Application {

/// What the program decides before the first frame. Folders that are left empty get their places: data
/// and package beside the program, persistent and cache among the user's own.
struct Settings {
    RuntimePlatform platform = RuntimePlatform::WindowsPlayer;
    bool playing = true;
    std::string identifier = "com.vemra.client", version = "1.0.0";
    std::string dataFolder = {}, packageFolder = {}, persistentFolder = {}, cacheFolder = {};
};
void SetUp(Settings settings);

RuntimePlatform Platform();
bool IsEditor();
bool IsPhone();
bool IsPlaying();
const std::string& Identifier();
const std::string& Version();

/// None ends with "/". The last two exist and can be written.
const std::string& DataFolder();
const std::string& PackageFolder();
const std::string& PersistentFolder();
const std::string& CacheFolder();

/// Both ask for the end of the program. When the frame ends, Frame::Event::Quit goes round; then Ended
/// tells the program to leave its loop.
void Quit();
void Restart();
enum class Ending { None, Quit, Restart };
Ending Ended();
/// Starts the program anew in this process, with the same arguments. Throws Error where that fails.
[[noreturn]] void Relaunch();

bool IsFocused();
/// Off, a hidden window pauses the client. A phone always does.
void SetRunInBackground(bool run);
bool RunsInBackground();

std::string Clipboard();
void SetClipboard(const std::string& text);
/// With the program that the user has chosen for it. Without a display it is only logged.
void OpenUrl(const std::string& url);

SystemLanguage Language();
std::string_view LanguageName(SystemLanguage language);
/// Such as "zh-CN"; empty where the system names none.
std::string CultureName();

/// By the phone's names for them. The user says yes unless told otherwise.
bool HasPermission(const std::string& permission);
void RequestPermission(const std::string& permission);
void SetPermissionAnswer(const std::string& permission, bool granted);

}  // namespace Application
}  // namespace engine
