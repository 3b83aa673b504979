#pragma once

#include <cstdint>
#include <memory>
#include <span>
#include <string>
#include <vector>

#include "resource/packs/FileByteStream.h"

namespace resource {

/// Many files for a folder, each of which is there whole or not at all, however the program or the device ends.
///
///     StagedFiles files(ResInfo::s_writableRoot);
///     files.Begin("npc/wolf_v3.kq");
///     files.Write(bytes);                 // again and again
///     files.End();
///     files.Commit();
///
/// They take their places in groups, once the disk has them. What was added but not committed vanishes with the
/// object: also what has its place already, unless another file was there before. Any one thread.
class StagedFiles {
public:
    explicit StagedFiles(std::string folder);
    ~StagedFiles();
    StagedFiles(const StagedFiles&) = delete;

    /// Below the folder. The file that was there stays until this one takes its place.
    void Begin(const std::string& path);
    void Write(std::span<const std::uint8_t> bytes);
    void End();
    void Commit();

    /// Removes what a killed program has left in the folder. Nothing may be staged there meanwhile.
    static void Sweep(const std::string& folder);

private:
    struct File {
        std::string staged, place;
    };
    void Place();

    std::string folder_, stage_;
    std::unique_ptr<FileByteStream> open_;
    std::vector<File> waiting_;
    std::int64_t waitingBytes_ = 0;
    std::vector<std::string> added_;  ///< have their places, where nothing was
};

}  // namespace resource
