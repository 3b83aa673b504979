/*
 * Gets the bytes of a resource from a file or a server, then checks, stores and unscrambles them
 * on a worker. A loader fills in a ByteJob on the main thread and queues it; Run does the work and
 * End marks it done. The file loader queues at once and lets the worker read, while the web loader
 * waits for its answer and queues the bytes that came. Reset swaps in a fresh job, so an abandoned
 * one can't put its result into a later load.
 */
#include <algorithm>
#include <atomic>
#include <filesystem>
#include <fstream>
#include <utility>

#include "core/files/Md5Util.h"
#include "core/parallel/ThreadPool.h"
#include "engine/bundle/AssetBundle.h"
#include "engine/files/File.h"
#include "engine/log/Error.h"
#include "engine/log/Log.h"
#include "engine/objects/Guard.h"
#include "engine/strings/Utf8.h"
#include "resource/fetch/ABFileStream.h"
#include "resource/fetch/CacheFileCleaner.h"
#include "resource/fetch/Scrambling.h"
#include "resource/fetch/URLLoaders.h"
#include "resource/fetch/WWWEx.h"

namespace resource {
namespace {

using namespace std::chrono_literals;

/// One load. The main thread settles what is to be done, then a worker does it.
struct ByteJob {
    std::string source;  ///< a file to read, unless the bytes have come already
    std::string md5;     ///< of a good file; empty where it isn't known
    std::string target;  ///< where to keep the file; empty for nowhere
    core::Bytes key;     ///< empty for bytes that aren't scrambled
    bool isBundle = false;

    core::Bytes bytes;
    std::string error;
    std::atomic<float> progress = 0;
    std::atomic<bool> isGivenUp = false;
    bool isDone = false;  ///< main thread only

    // The order matters. The sum is taken and the file is kept while the bytes are still as they
    // were sent, so the stored copy stays scrambled and is unscrambled again when it is read. A
    // target that exists already is left alone, as its name carries the version.
    void Run(const engine::Value&) {
        try {
            if (!source.empty()) Read();
            if (!md5.empty() && engine::ToLower(core::Md5Util::GetBytesMd5(bytes)) != engine::ToLower(md5))
                throw engine::DataError("the server has sent another file than the record knows");
            if (!target.empty() && !std::filesystem::exists(target))
                engine::Guard("CreateFile", [this] { engine::File::Write(target, bytes); });
            if (isBundle)
                ABFileStream::Decode(bytes, key);
            else
                Scrambling::DescrambleStream(bytes, key);
        } catch (const std::exception& failure) {
            // Failures end as text in error, where empty means success. Only jobs that read a file
            // log here; for the others the text is the only trace.
            error = failure.what();
            if (!source.empty()) engine::Log::Error("URLLoaderFile execption : " + error);
        }
    }
    void End(int) {
        isDone = true;
        progress = 1.01f;
    }

private:
    void Read() {
        constexpr std::size_t kPiece = 256 * 1024;
        std::error_code none;
        const std::uintmax_t size = std::filesystem::file_size(source, none);
        std::ifstream file(source, std::ios::binary);
        // On an error file_size returns the largest possible number, so this check must stand
        // before the resize.
        if (!file || none) throw engine::FileError("can't open " + source);
        bytes.resize(size);
        // Reads in pieces so that a job can be given up between them and progress can move. A file
        // of 600 KiB takes pieces of 256, 256 and 88, with progress at 0.1, about 0.48 and about
        // 0.86. After giving up, the rest of the bytes stay zero, but the loader has let go of
        // that job by then.
        for (std::size_t place = 0; place < size && !isGivenUp; place += kPiece) {
            progress = 0.1f + 0.89f * static_cast<float>(place) / static_cast<float>(size);
            const std::size_t count = std::min(kPiece, bytes.size() - place);
            if (!file.read(reinterpret_cast<char*>(bytes.data() + place), static_cast<std::streamsize>(count)))
                throw engine::FileError("can't read all of " + source);
        }
    }
};

class ByteLoader : public URLLoaderBase {
public:
    explicit ByteLoader(const char* name) : name_(name) {}
    ~ByteLoader() override { ByteLoader::Reset(); }

    float progress() const override { return job_->progress; }
    bool isDone() const override { return job_->isDone; }
    const std::string& error() const override { return job_->error; }
    // Empty until the job is done, because the worker may still be writing the bytes. They are
    // moved out, so a second call gets nothing.
    core::Bytes TakeBytes() override { return isDone() ? std::move(job_->bytes) : core::Bytes(); }
    engine::AssetBundle* assetBundle() override {
        engine::Log::Error(std::string(name_) + " not support AssetBundle !");
        return nullptr;
    }
    // The old job is told to stop before the loader lets go of it, since afterwards the loader
    // can't reach it.
    void Reset() override {
        job_->isGivenUp = true;
        job_ = std::make_shared<ByteJob>();
    }

protected:
    void Queue() {
        core::ThreadPoolManager* pool = core::ThreadPoolManager::Instance;
        if (pool && pool->QueueWork({job_, &ByteJob::Run}, {job_, &ByteJob::End}, core::eWorkerIO)) return;
        Fail("there are no workers any more");
    }
    // Ends the job at once, without a worker and without End, so it belongs on the main thread.
    void Fail(std::string why) {
        job_->error = std::move(why);
        job_->isDone = true;
    }

    const char* name_;
    std::shared_ptr<ByteJob> job_ = std::make_shared<ByteJob>();
};

class URLLoaderFile : public ByteLoader {
public:
    URLLoaderFile() : ByteLoader("URLLoaderFS") {}

    // Sets neither a sum nor a target, so a local file is neither checked nor copied.
    void Load(const std::string& url, const ResourcePtr& resource, bool) override {
        Reset();
        job_->source = url;
        job_->key = Scrambling::KeyOf(*resource);
        Queue();
    }
};

/// Asks a server. The kinds differ in their patience, and in what they do with the answer.
class URLLoaderWebRequest : public ByteLoader {
public:
    explicit URLLoaderWebRequest(URLLoaderKind kind) : ByteLoader("URLLoaderEx"), kind_(kind) {}

    void Load(const std::string& url, const ResourcePtr& resource, bool) override {
        Reset();
        const ResInfo& info = *resource->Info();
        job_->isBundle = resource->IsAssetBundle();
        job_->key = job_->isBundle ? Scrambling::PackKey() : Scrambling::KeyOf(*resource);
        // Dynamic resources are neither kept nor checked. For the rest, LOADER_TYPE_3W keeps no
        // file, and a sum is checked only for an http address, with "0" taken as no known sum.
        if (!resource->IsDynamic()) {
            if (kind_ != URLLoaderKind::LOADER_TYPE_3W)
                job_->target = CacheFileCleaner::GetCacheFilePath(info, info.m_Version);
            if (url.starts_with("http") && info.m_MD5 != "0") job_->md5 = info.m_MD5;
        }
        WWWEx::Limits limits;
        if (kind_ != URLLoaderKind::LOADER_TYPE_EX) limits.response = limits.firstRead = 60s;
        // Leaves room for an answer of up to twice the recorded size, and never lowers the default
        // limit. A record of 40 MB allows 80 MB if the default is smaller.
        limits.bytes = std::max(limits.bytes, 2 * info.m_Size);
        // The job is filled in before the request is made, because OnAnswer queues it as it
        // stands.
        request_ = std::make_unique<WWWEx>(url, limits, engine::Delegate<void()>(this, &URLLoaderWebRequest::OnAnswer));
    }
    float progress() const override { return request_ ? request_->progress() : 0; }
    // The bytes move into the bundle, so only the first call after a successful load has them to
    // give.
    engine::AssetBundle* assetBundle() override {
        if (kind_ == URLLoaderKind::LOADER_TYPE_EX) return ByteLoader::assetBundle();
        return isDone() && error().empty() ? engine::AssetBundle::LoadFromMemory(TakeBytes()) : nullptr;
    }
    void Reset() override {
        request_ = nullptr;
        ByteLoader::Reset();
    }

private:
    void OnAnswer() {
        if (!request_->error().empty()) return Fail(request_->error());
        // Without a length or a sum nobody knows whether all of it came.
        if (request_->totalSize() < 0 && job_->md5.empty()) job_->target.clear();
        // The source stays empty for these jobs, so Run skips reading and starts with the bytes
        // set here.
        job_->bytes = request_->TakeBytes();
        Queue();
    }

    URLLoaderKind kind_;
    std::unique_ptr<WWWEx> request_;
};

}  // namespace

std::unique_ptr<URLLoaderBase> MakeByteLoader(URLLoaderKind kind) {
    if (kind == URLLoaderKind::LOADER_TYPE_FS) return std::make_unique<URLLoaderFile>();
    return std::make_unique<URLLoaderWebRequest>(kind);
}

}  // namespace resource
