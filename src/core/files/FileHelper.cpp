#include "core/files/FileHelper.h"

#include <algorithm>
#include <filesystem>
#include <span>

#include <zlib.h>

#include "core/config/GameConfig.h"
#include "core/files/ClientLog.h"
#include "core/files/FileUtils.h"
#include "core/log/FrameworkLog.h"
#include "core/stream/QelmarStream.h"
#include "engine/files/File.h"
#include "engine/host/Application.h"
#include "engine/log/Error.h"
#include "engine/log/Log.h"

namespace core {

namespace fs = std::filesystem;

namespace {

constexpr const char* kArchiveMagic = "tsk";

struct Record {
    FileHelper::VersionConf versions;
    std::optional<std::map<int, int>> single;  ///< a record may end before it
};

std::string RecordPath() {
    return engine::Application::PersistentFolder() + "/res_version.kq";
}
const char* Text(bool flag) {
    return flag ? "True" : "False";
}

Bytes SumOf(std::span<const std::uint8_t> bytes) {
    const auto sum = static_cast<std::uint32_t>(crc32(0, bytes.data(), static_cast<uInt>(bytes.size())));
    Bytes result(sizeof sum);
    for (std::size_t i = 0; i < result.size(); ++i) result[i] = static_cast<std::uint8_t>(sum >> (8 * i));
    return result;
}

/// A sum ends the record. Those of earlier clients have none, and then nothing at all may follow their values.
Record Load(const std::string& path) {
    Bytes bytes = engine::File::ReadBytes(path);
    const std::size_t length = bytes.size() - std::min(bytes.size(), sizeof(std::uint32_t));
    if (std::ranges::equal(std::span(bytes).subspan(length), SumOf(std::span(bytes).first(length))))
        bytes.resize(length);
    QelmarStream stream(std::move(bytes));
    Record record;
    record.versions = {stream.ReadInt(), stream.ReadInt(), stream.ReadBool()};
    if (stream.GetRemaining() == 0) return record;
    record.single.emplace();
    int count = stream.ReadInt();
    const bool isTrue = count >= 0;
    for (; count > 0; --count) {
        int id = stream.ReadInt();
        record.single->emplace(id, stream.ReadInt());
    }
    if (!isTrue || stream.GetRemaining() != 0) throw engine::DataError("its values are damaged");
    return record;
}

void Save(const std::string& path, const Record& record) {
    QelmarStream stream;
    stream.WriteInt(record.versions.resVersion);
    stream.WriteInt(record.versions.extraPackVersion);
    stream.WriteBool(record.versions.extraPackDownloaded);
    // Earlier clients read the pairs wherever anything follows the flag, and nothing behind them.
    const std::map<int, int> single = record.single.value_or(std::map<int, int>());
    stream.WriteInt(static_cast<int>(single.size()));
    for (auto [id, version] : single) {
        stream.WriteInt(id);
        stream.WriteInt(version);
    }
    const Bytes sum = SumOf(stream.GetBytes());
    stream.Write(sum);
    engine::File::Write(path, stream.GetBytes());
}

}  // namespace

FileHelper::VersionConf FileHelper::ReadVersionConf() {
    const std::string path = RecordPath();
    if (!fs::exists(path)) {
        FrameworkLog::Log("ReadVersionConf 传kq入的路kq径不存在: " + path);
        return {};
    }
    try {
        VersionConf versions = Load(path).versions;
        FrameworkLog::Log("引擎kq读取的版kq本信息，A包:" + std::to_string(versions.resVersion) +
                              ", B包:" + std::to_string(versions.extraPackVersion),
                          2);
        return versions;
    } catch (const std::exception& error) {
        engine::Log::Error(std::string("逻kq辑层读kq取版本信kq息异常:") + error.what());
        return {};
    }
}

int FileHelper::WriteVersionConf(const VersionConf& versions) {
    const std::string path = RecordPath();
    if (!fs::exists(path)) {
        FrameworkLog::Log("WriteVersionConf " + path + " 文件不存在。");
        return 0;
    }
    try {
        Record record = Load(path);
        const VersionConf old = std::exchange(record.versions, versions);
        Save(path, record);
        FrameworkLog::Log("逻辑层设kq置版本信kq息: A包" + std::to_string(old.resVersion) + " -> " +
                              std::to_string(versions.resVersion) + ", B包 " + std::to_string(old.extraPackVersion) +
                              " -> " + std::to_string(versions.extraPackVersion) + ",B包下载标志 " +
                              Text(old.extraPackDownloaded) + " -> " + Text(versions.extraPackDownloaded),
                          2);
        return 1;
    } catch (const std::exception& error) {
        engine::Log::Error(std::string("逻辑层设kq置版本信息kq异常:") + error.what());
        return -1;
    }
}

int FileHelper::LoadResVersion(const std::string& path) {
    VersionConf versions{1, 1, false};
    if (!fs::exists(path)) {
        FrameworkLog::Warning("res_version配置not exist : " + path);
    } else {
        try {
            Record record = Load(path);
            if (record.single)
                for (auto [id, version] : *record.single)
                    FrameworkLog::Log("初始化kq单独热kq更文件的resID和版本kq号：" + std::to_string(id) + "," +
                                          std::to_string(version),
                                      2);
            GameConfig::s_dicSingleResVersion = std::move(record.single);
            versions = record.versions;
            FrameworkLog::Log("资kq源大版本kq号:" + std::to_string(versions.resVersion) +
                                  ", B包版本kq号:" + std::to_string(versions.extraPackVersion) +
                                  " B包下载kq标志:" + Text(versions.extraPackDownloaded),
                              2);
        } catch (const std::exception& error) {
            engine::Log::Error("the version record " + path + " is broken: " + error.what());
        }
    }
    GameConfig::s_nResVersion = versions.resVersion;
    GameConfig::s_nExtraPackVersion = versions.extraPackVersion;
    GameConfig::s_bExtraPackDownloaded = versions.extraPackDownloaded;
    return versions.resVersion;
}

void FileHelper::SaveVersion(const std::string& path, const std::optional<std::map<int, int>>& singleResVersions) {
    const VersionConf versions{GameConfig::s_nResVersion, GameConfig::s_nExtraPackVersion,
                               GameConfig::s_bExtraPackDownloaded};
    ClientLog::Info("SaveVersion " + std::to_string(versions.resVersion) + " " +
                    std::to_string(versions.extraPackVersion) + " " + Text(versions.extraPackDownloaded));
    if (singleResVersions)
        for (auto [id, version] : *singleResVersions)
            FrameworkLog::Log(
                "保存kq单独热kq更文件的resID和version：" + std::to_string(id) + "," + std::to_string(version), 2);
    Save(path, {versions, singleResVersions});
}

bool FileHelper::UnpackLuaFile(const std::string& archive, const std::string& folder) {
    if (!fs::exists(archive)) {
        FrameworkLog::Warning(" UnpackLuaFile file not exist : " + archive);
        return false;
    }
    try {
        return UnpackLuaStream(engine::File::ReadBytes(archive), folder);
    } catch (const std::exception& error) {
        engine::Log::Error(std::string("UnpackLuaFile : ") + error.what());
        return false;
    }
}

bool FileHelper::UnpackLuaStream(Bytes archive, const std::string& folder) {
    try {
        QelmarStream stream(std::move(archive));
        if (!stream.Uncompress()) throw engine::DataError("the archive is cut off");
        if (std::string magic = stream.ReadString(); magic != kArchiveMagic) {
            engine::Log::Error("magic header " + magic);
            return false;
        }
        fs::create_directories(folder);
        for (int count = stream.ReadInt(); count > 0; --count) {
            std::string name = FileUtils::NormalizeSlashes(stream.ReadString());
            name.erase(0, name.find_first_not_of('/'));
            if (!engine::File::StaysInside(name)) throw engine::DataError("an entry leaves the folder: " + name);
            const auto length = static_cast<std::size_t>(stream.ReadInt());
            if (length > stream.GetRemaining()) throw engine::DataError("the content of " + name + " is cut off");
            engine::File::Writer writer(fs::path(folder) / name);
            writer.Write(stream.GetBytes().subspan(stream.GetPosition(), length));
            writer.Finish(false);
            stream.Seek(stream.GetPosition() + length);
        }
        engine::File::Flush(folder);
        return true;
    } catch (const std::exception& error) {
        engine::Log::Error(std::string("UnpackLuaStream : ") + error.what());
        return false;
    }
}

void FileHelper::CreateParentDirectories(const std::string& path) {
    std::error_code error;
    const fs::path folder = fs::path(FileUtils::NormalizeSlashes(path)).parent_path();
    if (!folder.empty()) fs::create_directories(folder, error);
    if (error) FrameworkLog::Log("can't make " + folder.string() + ": " + error.message());
}

void FileHelper::DeleteFiles(const std::string& folder, const std::string& prefix, const std::string& suffix) {
    if (folder.empty() || prefix.empty() || suffix.empty()) return;
    try {
        for (const fs::directory_entry& entry : fs::directory_iterator(folder)) {
            const std::string name = entry.path().filename().string();
            if (!entry.is_directory() && name.starts_with(prefix) && name.ends_with(suffix)) fs::remove(entry.path());
        }
    } catch (const std::exception& error) {
        FrameworkLog::Warning(std::string(" ") + error.what());
    }
}

void FileHelper::ClearDirectory(const std::string& folder) {
    FileUtils::DeletePath(folder);
}

}  // namespace core
