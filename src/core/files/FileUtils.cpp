#include "core/files/FileUtils.h"

#include <algorithm>
#include <cerrno>
#include <chrono>
#include <cstring>
#include <filesystem>
#include <fstream>

#include <openssl/evp.h>

#include "core/files/ClientLog.h"
#include "engine/files/File.h"
#include "engine/host/Application.h"
#include "engine/log/Error.h"
#include "engine/log/Log.h"
#include "engine/objects/Guard.h"

namespace core {

namespace fs = std::filesystem;
using engine::Log::Error;

namespace {

bool Matches(std::string_view name, std::string_view pattern) {
    if (pattern == "*.*") return true;
    std::size_t n = 0, p = 0, star = pattern.npos, starred = 0;
    while (n < name.size()) {
        if (p < pattern.size() && pattern[p] == '*') {
            star = p++;
            starred = n;
        } else if (p < pattern.size() && (pattern[p] == '?' || pattern[p] == name[n])) {
            ++n, ++p;
        } else if (star != pattern.npos) {
            p = star + 1;
            n = ++starred;
        } else {
            return false;
        }
    }
    return pattern.find_first_not_of('*', p) == pattern.npos;
}

}  // namespace

std::optional<Bytes> FileUtils::ReadFile(const std::string& path) {
    if (!fs::is_regular_file(path)) return std::nullopt;
    return engine::File::ReadBytes(path);
}

std::optional<std::string> FileUtils::ReadFileToBase64(const std::string& path) {
    std::optional<Bytes> bytes = ReadFile(path);
    if (!bytes) return std::nullopt;
    return BytesToBase64String(*bytes);
}

bool FileUtils::CreateFile(const std::string& folder, const std::string& name, std::span<const std::uint8_t> bytes) {
    const std::string path = folder + name;
    if (path.empty()) {
        Error("CreateFile path is null ");
        return false;
    }
    const fs::path parent = fs::path(path).parent_path();
    if (!parent.empty() && !fs::is_directory(parent)) {
        EnsureDirectory(folder);
        if (!fs::is_directory(parent)) {
            Error("创建目录失败 dir = " + folder + "   message = " + std::strerror(ENOENT));
            return false;
        }
    }
    return engine::Guard("CreateFile", [&] { engine::File::Write(path, bytes); });
}

bool FileUtils::AppendFile(const std::string& folder, const std::string& name, std::span<const std::uint8_t> bytes) {
    return engine::Guard("AppendFile", [&] {
        if (!folder.empty()) fs::create_directories(folder);
        const std::string path = folder + name;
        std::ofstream file(path, std::ios::binary | std::ios::app);
        file.write(reinterpret_cast<const char*>(bytes.data()), static_cast<std::streamsize>(bytes.size()));
        if (!file.flush()) throw engine::FileError("can't append to " + path + ": " + std::strerror(errno));
    });
}

std::vector<std::string> FileUtils::FindFile(const std::string& folder, std::string_view pattern, bool inSubfolders) {
    // To the system the name ends there, and each subfolder would be the folder itself.
    if (folder.find('\0') != folder.npos) throw engine::ArgumentError("a folder's name ends early");
    std::vector<std::string> found, own;
    for (const fs::directory_entry& entry : fs::directory_iterator(fs::absolute(folder))) {
        if (!entry.is_directory()) {
            if (Matches(entry.path().filename().string(), pattern)) own.push_back(entry.path().string());
        } else if (inSubfolders && !entry.is_symlink()) {
            std::ranges::move(FindFile(entry.path().string(), pattern), std::back_inserter(found));
        }
    }
    std::ranges::move(own, std::back_inserter(found));
    return found;
}

bool FileUtils::EnsureDirectory(const std::string& path) {
    std::size_t end = path.rfind('/');
    if (end == path.npos || end == 0) return false;
    const std::string folder = path.substr(0, end);
    if (fs::is_directory(folder)) return true;
    return EnsureDirectory(folder) && engine::Guard("EnsureDirectory", [&] { fs::create_directory(folder); });
}

bool FileUtils::CopyFile(const std::string& source, const std::string& destination, bool overwrite) {
    if (destination.find('/') == destination.npos) throw engine::ArgumentError("no folder in " + destination);
    return engine::Guard("CopyFile", [&] {
        if (!overwrite && fs::exists(destination)) throw engine::FileError(destination + " exists");
        engine::File::Copy(source, destination);
    });
}

void FileUtils::CopyFileOrDirectory(const std::string& source, const std::string& folder) {
    if (fs::is_regular_file(source)) return engine::File::Copy(source, folder / fs::path(source).filename());
    const fs::path from = fs::canonical(source), to = fs::weakly_canonical(folder);
    if (std::ranges::mismatch(from, to).in1 == from.end())
        throw engine::ArgumentError("can't copy " + source + " into itself");
    fs::create_directories(to);
    for (const fs::directory_entry& entry : fs::recursive_directory_iterator(from)) {
        const fs::path target = to / entry.path().lexically_relative(from);
        if (entry.is_directory())
            fs::create_directories(target);
        else
            engine::File::Copy(entry.path(), target);
    }
}

void FileUtils::ReName(const std::string& source, const std::string& destination) {
    if (!fs::is_regular_file(source)) return;
    if (fs::path folder = fs::path(destination).parent_path(); !folder.empty()) fs::create_directories(folder);
    std::error_code error;
    fs::rename(source, destination, error);
    if (!error) return;
    engine::File::Copy(source, destination);  // it lies on another disk
    fs::remove(source);
}

void FileUtils::DeleteFile(const std::string& path) {
    if (!fs::is_directory(path)) fs::remove(path);
}

void FileUtils::DeletePath(const std::string& folder) {
    engine::Log::Info("DeletePath = " + folder);
    if (!fs::is_directory(folder)) return;
    engine::Guard("DeletePath", [&] {
        for (const fs::directory_entry& entry : fs::directory_iterator(folder))
            engine::Guard("DeletePath", [&] { fs::remove_all(entry.path()); });
    });
}

void FileUtils::DeletePathAndCurr(const std::string& folder) {
    if (!fs::is_directory(folder)) return;
    DeletePath(folder);
    fs::remove(folder);
}

void FileUtils::DeletePathFiles(const std::string& folder) {
    engine::Log::Info("DeletePathFiles = " + folder);
    for (const fs::directory_entry& entry : fs::directory_iterator(folder))
        if (!entry.is_directory()) fs::remove(entry.path());
    engine::Log::Info("DeletePathFiles finish");
}

void FileUtils::CreateEmptyPath(const std::string& folder) {
    if (fs::is_directory(folder))
        DeletePath(folder);
    else
        fs::create_directories(folder);
}

std::string FileUtils::CombinePath(std::initializer_list<std::string_view> pieces) {
    std::string joined;
    const std::string_view* before = nullptr;
    for (const std::string_view& piece : pieces) {
        std::string next = NormalizeSlashes(piece);
        if (before) {
            bool isSlashed = before->ends_with('/') || before->ends_with('\\');
            if (isSlashed && next.starts_with('/')) next.erase(0, 1);
            if (!isSlashed && !next.starts_with('/')) next.insert(0, 1, '/');
        }
        joined += next;
        before = &piece;
    }
    return joined;
}

std::string FileUtils::NormalizeSlashes(std::string_view path) {
    std::string text(path);
    std::ranges::replace(text, '\\', '/');
    return text;
}

std::string FileUtils::BytesToBase64String(std::span<const std::uint8_t> bytes) {
    std::string text((bytes.size() + 2) / 3 * 4 + 1, '\0');
    text.resize(static_cast<std::size_t>(
        EVP_EncodeBlock(reinterpret_cast<unsigned char*>(text.data()), bytes.data(), static_cast<int>(bytes.size()))));
    return text;
}

Bytes FileUtils::Base64StringToBytes(std::string_view text) {
    std::string dense(text);
    std::erase_if(dense, [](char c) { return c == ' ' || c == '\t' || c == '\r' || c == '\n'; });
    const std::size_t padding = dense.size() - std::min(dense.size(), dense.find('='));
    Bytes bytes(dense.size() / 4 * 3);
    int length = EVP_DecodeBlock(bytes.data(), reinterpret_cast<const unsigned char*>(dense.data()),
                                 static_cast<int>(dense.size()));
    if (length < 0 || padding > 2 || (padding == 2 && dense.back() != '='))
        throw engine::DataError("not a Base64 text");
    bytes.resize(static_cast<std::size_t>(length) - padding);
    return bytes;
}

std::string FileUtils::GetTimeUrl(std::string_view url) {
    if (url.empty()) return "";
    using namespace std::chrono;
    auto now = duration_cast<milliseconds>(system_clock::now().time_since_epoch());
    std::size_t query = url.find('?');
    if (query != url.npos && url.substr(query + 1, url.find('?', query + 1) - query - 1).find("time=") != url.npos)
        return std::string(url);
    return std::string(url) + (query == url.npos ? "?" : "&") + "time=" + std::to_string(now.count());
}

void FileUtils::LogUnitPath() {
    using namespace engine::Application;
    ClientLog::Info("dataPath:" + DataFolder() + "\npersistentDataPath:" + PersistentFolder() +
                    "\nstreamingAssetsPath:" + PackageFolder() + "\ntemporaryCachePath:" + CacheFolder());
}

}  // namespace core
