/*
 * Runs the external sound tool and reads back the banks it leaves in the Build folder beside the
 * project file. Exporting empties that folder and waits for the tool; listing and loading then
 * look in its subfolder for the platform, so an export has to come first. Loading gathers the
 * banks in a ProjectSounds, which the caller owns as a plain collection. What goes wrong in the
 * tool or in a bank is caught by engine::Guard and comes out as false or null.
 */
#include "tools/scene/SoundProject.h"

#include <algorithm>
#include <filesystem>

#include "core/log/FrameworkLog.h"
#include "engine/files/File.h"
#include "engine/host/OtherProgram.h"
#include "engine/log/Error.h"
#include "engine/log/Log.h"
#include "engine/objects/Guard.h"
#include "engine/sound/SoundBank.h"
#include "engine/strings/Utf8.h"
#include "media/bank/AudioEngineHost.h"

namespace tools {
namespace {

using core::FrameworkLog;
using std::filesystem::path;

path BuildFolder(const std::string& projectFile) {
    return path(projectFile).parent_path() / "Build";
}

/// Banks that tools have loaded themselves.
class ProjectSounds : public media::AudioEngineHost {
public:
    ~ProjectSounds() override {
        for (engine::Studio::Bank& bank : loaded_) bank.Unload();
    }

    // Throws when the engine refuses the bank, which ends the whole load in LoadSoundBanks. The
    // bytes are handed back so that Add can read the events without reading the file twice.
    std::vector<std::uint8_t> LoadBank(const path& file) {
        std::vector<std::uint8_t> bytes = engine::File::ReadBytes(file.string());
        const int result = engine::Studio::LoadBank(bytes, loaded_.emplace_back());
        if (result != engine::Studio::kOk)
            throw engine::DataError(file.string() + ": " + engine::Studio::ResultName(result));
        loaded_.back().LoadSamples();
        return bytes;
    }

    void Add(const path& file) {
        const auto bank =
            std::make_shared<const media::SoundBank>(media::SoundBank{file.stem().string(), file.string()});
        Banks.push_back(bank);
        for (const engine::SoundBank::Event& event : engine::SoundBank::Read(LoadBank(file)).events) {
            // "event:/ui/Click" gives "click". Without a slash, rfind gives npos and npos + 1
            // wraps to 0, so the whole path is the name.
            const std::string name = engine::ToLower(event.path.substr(event.path.rfind('/') + 1));
            // emplace keeps the entry that is there: of two events with one name the first stays.
            if (!SoundMap.emplace(name, std::make_shared<media::SoundInfo>(name, event.path, bank)).second)
                engine::Log::Error("音效重复name:" + name);
        }
    }

private:
    std::vector<engine::Studio::Bank> loaded_;
};

}  // namespace

bool OpenSoundTool(const std::vector<std::string>& arguments) {
    constexpr double kForever = 1e9;
    const bool isGood =
        engine::Guard("the sound tool", [&] { engine::OtherProgram(s_soundTool, arguments).Wait(kForever); });
    if (isGood)
        FrameworkLog::Log("打开声音编辑器");
    else
        engine::Log::Error("打开声音编辑器失败");
    return isGood;
}

bool ExportSoundBanks(const std::string& platform, const std::string& projectFile) {
    constexpr int kMinutes = 9;
    bool isGood = false;
    engine::Guard("exporting sounds", [&] {
        // The banks of other platforms go too, so nothing from an earlier export can pass for a
        // new one.
        std::filesystem::remove_all(BuildFolder(projectFile));
        engine::OtherProgram tool(s_soundTool, {"-build", "-export-guids", "-platforms", platform, projectFile});
        std::optional<int> result;
        // An empty result means that the tool still runs after 60 seconds; the loop ends at its
        // exit or after nine such waits.
        for (int minutes = 1; minutes <= kMinutes && !(result = tool.Wait(60)); ++minutes)
            FrameworkLog::Log("AudioTool导出已经等待" + std::to_string(minutes) + "分钟，AudioTool导出结束:False");
        if (!result)
            FrameworkLog::Warning(
                "已经等待8分钟，AudioTool导出结束False，请立刻查看Build目录是否有文件，以确认是否正常导出");
        // An empty optional is not equal to 0, so running out of time counts as failure, like a
        // nonzero exit code.
        isGood = result == 0;
    });
    return isGood;
}

std::vector<std::string> ListBankNames(const std::string& platform, const std::string& projectFile) {
    std::vector<std::string> names;
    std::error_code none;  // before the first export there is no folder
    for (const auto& entry : std::filesystem::directory_iterator(BuildFolder(projectFile) / platform, none)) {
        const std::string file = entry.path().filename().string();
        if (!entry.is_regular_file(none) || file.find("Master") != file.npos || file.ends_with(".meta")) continue;
        // Cuts at the first dot: "Music.assets.bank" becomes "Music".
        names.push_back(file.substr(0, file.find('.')));
    }
    std::ranges::sort(names, std::greater{});
    return names;
}

std::unique_ptr<media::SoundCollection> LoadSoundBanks(const std::string& platform, const std::string& projectFile) {
    const path folder = BuildFolder(projectFile) / platform;
    const std::vector<path> masters = {folder / "Master Bank.strings.bank", folder / "Master Bank.bank"};
    auto sounds = std::make_unique<ProjectSounds>();
    const bool isGood = engine::Guard("the banks of a sound project", [&] {
        for (const path& master : masters) sounds->LoadBank(master);
        std::vector<path> others;
        for (const auto& entry : std::filesystem::recursive_directory_iterator(folder))
            if (entry.path().extension() == ".bank" && std::ranges::find(masters, entry.path()) == masters.end())
                others.push_back(entry.path());
        // Directory order is unspecified; sorting settles which bank wins a name that two of them
        // use.
        std::ranges::sort(others);
        for (const path& bank : others) sounds->Add(bank);
    });
    // Leaving here destroys the collection, which unloads the banks that did load.
    if (!isGood) return nullptr;
    engine::Studio::Update();
    return sounds;
}

}  // namespace tools
