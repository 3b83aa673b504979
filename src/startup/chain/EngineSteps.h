#pragma once

#include "engine/scene/Routine.h"
#include "startup/chain/InitStep.h"

namespace startup {

/// Makes the engine bridge with the framework's services, and chooses the language. It ends when the engine has
/// started.
class GameEngineInitStep : public InitStep {
public:
    GameEngineInitStep() : InitStep(kEngine, {kPackageScripts}) {}

protected:
    void Start() override;

private:
    static engine::Routine CreateNextFrame(std::shared_ptr<GameEngineInitStep> self);
    void CreateEngine();
    void OnInited();
    void OnBroken(const std::string& resource);
    void OnRepaired();
    void OnRepairFailed(const std::string& error);
    void AskForRestart();

    double startTime_ = 0;
    std::string broken_;  ///< what the engine can't start without
};

/// Starts the scripts, spread over frames.
class LuaEngineInitStep : public InitStep {
public:
    /// In low-memory mode another step brings the scripts up to date.
    LuaEngineInitStep();

protected:
    void Start() override;

private:
    /// Adds a piece of the work. After one that failed, none follows.
    void AddPiece(void (LuaEngineInitStep::*piece)());
    void StartServices();
    void StartTables();
    void EndStart();
    void LogTime(int piece) const;

    double startTime_ = 0;
    bool hasFailed_ = false;
};

/// Loads the tables and has the scripts open the login screen.
class CsvConfigInitStep : public InitStep {
public:
    CsvConfigInitStep() : InitStep(kTables, {kScriptEngine}) {}

protected:
    void Start() override;

private:
    void OnBaseData(int result);
    void OnRetry();
    void OpenLogin();

    double startTime_ = 0;
};

}  // namespace startup
