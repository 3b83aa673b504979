#pragma once

#include <string>

#include "startup/chain/InitStep.h"

namespace startup {

/// Reads a small text of the content servers. All sources are asked at once, and the first good answer counts.
///
/// Nothing is loaded while updates are off or the client is under review.
class SourceTextStep : public InitStep {
protected:
    SourceTextStep(const char* name, int stepId, std::vector<int> dependsOn = {})
        : InitStep(stepId, std::move(dependsOn)), name_(name) {}

    virtual std::string FileName() const = 0;
    virtual void OnSkip() {}
    /// Ends in Accept or Reject, or waits for the other sources.
    virtual void OnText(const std::string& text) = 0;
    virtual void OnNetworkFailure(const std::string& error) = 0;

    void Start() override;
    /// One of the answers was no good. True when there won't be another.
    bool IsLastFailure() { return ++failCount_ >= urlCount_; }
    void Accept();
    /// Ends all loads. The player can only try again.
    void Reject(const std::string& question);

    std::string fileName_;

private:
    void OnAnswer(std::shared_ptr<engine::WebRequest> request);

    const char* name_;  ///< for the log
    double startTime_ = 0;
    int failCount_ = 0, urlCount_ = 0;
};

/// Learns whether this version of the client is under review or in a test. The next step's file depends on it.
class VerConfigStep : public SourceTextStep {
public:
    VerConfigStep() : SourceTextStep("VerConfigStep", kVersionConfig) {}

    /// Sets both flags of the build configuration, or none: throws engine::DataError where the text is broken.
    static void ParseConfig(const std::string& text);
    /// Parts between dots; "*" stands for any.
    static bool MatchAddressPattern(const std::string& address, const std::string& pattern);

protected:
    std::string FileName() const override;
    void OnText(const std::string& text) override;
    void OnNetworkFailure(const std::string& error) override;

private:
    void OnFailure(const std::string& error, const std::string& errorCode);
};

/// Learns the current versions from the start configuration.
class StartConfigStep : public SourceTextStep {
public:
    StartConfigStep() : SourceTextStep("StartConfigStep", kStartConfig, {kVersionConfig}) {}

protected:
    std::string FileName() const override;
    void OnSkip() override;
    void OnText(const std::string& text) override;
    void OnNetworkFailure(const std::string& error) override;
};

}  // namespace startup
