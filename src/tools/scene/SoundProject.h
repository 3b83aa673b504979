#pragma once

#include <memory>
#include <string>
#include <vector>

namespace media {
class SoundCollection;
}

/// The projects in which the sounds of a game are made, with a tool that writes their banks. Platforms are "Desktop"
/// and "Mobile".
namespace tools {

/// Where that tool lies, from the current folder.
inline std::string s_soundTool = "../bin/EnginePackageTool/Sound/AudioTool/audiotool.exe";

/// Opens the tool with a file, and waits until it is closed. False, with an error in the log, where it can't be had.
bool OpenSoundTool(const std::vector<std::string>& arguments);

/// Has the tool write all banks anew. False where it fails or takes too long.
bool ExportSoundBanks(const std::string& platform, const std::string& projectFile);
/// The names of those that it has written.
std::vector<std::string> ListBankNames(const std::string& platform, const std::string& projectFile);
/// Loads all of them, for as long as the collection lives. It knows each event by the last part of its path. None, with
/// an error in the log, where one is missing or broken.
std::unique_ptr<media::SoundCollection> LoadSoundBanks(const std::string& platform, const std::string& projectFile);

}  // namespace tools
