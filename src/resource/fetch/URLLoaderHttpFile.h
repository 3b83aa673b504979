#pragma once

#include <memory>
#include <mutex>

#include "resource/questions/URLLoaderBase.h"

namespace resource {

/// Runs each download on a worker, which tries one address after another for as long as any of them may have the
/// file. It ends without the file when all refuse it, when the disk does, when the file's patience is over, and when
/// its owner stops it.
class URLLoaderHttpFile : public HttpFileLoader {
public:
    URLLoaderHttpFile();
    ~URLLoaderHttpFile() override;

    void Load(HttpFile file, int firstAddress) override;
    float progress() const override;
    bool isDone() const override;
    const std::string& error() const override;
    bool isDiskError() const override;
    bool isGivenUp() const override;
    const std::string& fileMd5() const override;
    int AddressInUse() const override;
    void Reset() override;

private:
    struct Download;
    void Watch();

    std::shared_ptr<Download> download_;
    std::shared_ptr<std::mutex> turn_ = std::make_shared<std::mutex>();  ///< held by the download that writes
    int step_;
};

}  // namespace resource
