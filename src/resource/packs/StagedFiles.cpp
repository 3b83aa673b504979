/*
 * Writes files under numbered names in a stage folder inside the target, and renames them to their
 * places in groups. Each file needs Begin, Write and End in this order. Files that are written but
 * not yet placed wait in waiting_; added_ keeps the new ones that have been placed, so that the
 * destructor can take them back until Commit forgets them.
 */
#include "resource/packs/StagedFiles.h"

#include <atomic>
#include <filesystem>
#include <utility>

#include "engine/files/File.h"

namespace resource {

namespace fs = std::filesystem;

namespace {

constexpr const char* kStage = "unpacking";
/// More than that, and a program that is killed has lost too much work.
constexpr std::int64_t kGroupBytes = 256 << 20;
constexpr std::size_t kGroupFiles = 10'000;

}  // namespace

StagedFiles::StagedFiles(std::string folder) : folder_(std::move(folder)) {
    static std::atomic<int> s_count = 0;
    // A folder for each object, since the staged names are mere numbers and two objects with the
    // same target would otherwise overwrite each other's files.
    stage_ = folder_ + "/" + kStage + "/" + std::to_string(++s_count);
    fs::create_directories(stage_);
}

StagedFiles::~StagedFiles() {
    // Closed first, as some systems don't delete a file that is open.
    open_ = nullptr;
    std::error_code none;
    for (const std::string& path : added_) fs::remove(path, none);
    fs::remove_all(stage_, none);
}

void StagedFiles::Sweep(const std::string& folder) {
    std::error_code none;
    fs::remove_all(folder + "/" + kStage, none);
}

void StagedFiles::Begin(const std::string& path) {
    // The number starts at 0 again after each Place, which is fine because the earlier files have
    // been renamed away by then.
    waiting_.push_back({stage_ + "/" + std::to_string(waiting_.size()), folder_ + "/" + path});
    open_ = std::make_unique<FileByteStream>(waiting_.back().staged, FileByteStream::Mode::Create);
}

void StagedFiles::Write(std::span<const std::uint8_t> bytes) {
    open_->Write(bytes);
}

void StagedFiles::End() {
    waitingBytes_ += open_->Length();
    open_->Close();
    if (waitingBytes_ >= kGroupBytes || waiting_.size() >= kGroupFiles) Place();
}

void StagedFiles::Place() {
    if (waiting_.empty()) return;
    // The contents must reach the disk before the renames, or a power cut could leave a final name
    // on a file with missing bytes.
    engine::File::Flush(stage_);
    fs::path made;
    for (const File& file : waiting_) {
        if (fs::path parent = fs::path(file.place).parent_path(); parent != made) {
            fs::create_directories(parent);
            made = std::move(parent);
        }
        // Asked before the rename, which would make the answer always yes. A replaced file isn't
        // noted, because its old content is gone and deleting the new one would leave nothing
        // there.
        const bool isNew = !fs::exists(file.place);
        fs::rename(file.staged, file.place);
        if (isNew) added_.push_back(file.place);
    }
    engine::File::Flush(folder_);  // before anybody writes down that they are there
    waiting_.clear();
    waitingBytes_ = 0;
}

void StagedFiles::Commit() {
    Place();
    added_.clear();
}

}  // namespace resource
