#pragma once

#include <map>
#include <memory>
#include <optional>
#include <string>

#include "core/objects/OnDemand.h"
#include "core/service/Provided.h"
#include "engine/objects/Handle.h"

namespace engine {
class VideoPlayer;
enum class VideoEvent;
}  // namespace engine
namespace resource {
class ResInfo;
}

namespace media {

class MovieView;

/// Where films play within the windows of the user interface.
class MovieDisplays {
public:
    /// Of the element that scripts know by these numbers; null where it shows no films.
    virtual engine::VideoPlayer* FindPlayer(int findId, int componentIndex) = 0;
    static MovieDisplays& Nobody();

protected:
    ~MovieDisplays() = default;
};

/// Plays films for the scripts: over the whole screen, or in a window.
///
/// A film is known by its name. It is played from where the device has it: as a downloaded resource, in the folder
/// "movie" below the write path, in the package; a small client streams what it lacks. One that can't be read is
/// fetched again where its file is damaged. Main thread only.
class MoviePlayHelper {
public:
    static constexpr core::OnDemand<MoviePlayHelper> Instance{};

    /// Copies a film of the package to the device, beside the frames.
    void InitVideo(const std::string& name);

    struct Buttons {
        bool skip = false, others = false;
    };
    /// Over the whole screen. The scripts' callback comes once, when the film is over, was skipped or can't be played.
    /// Of a film whose place another one takes they hear no more.
    void PlayVideo(const std::string& name, int callbackId, Buttons buttons);
    void SkipMovie();
    void PlayUIVideo(int findId, int componentIndex, const std::string& name);
    void PlayUIVideoFullPath(int findId, int componentIndex, const std::string& path);
    /// Of the film over the whole screen, and of the one in a window where `findId` isn't 0.
    void SetVidoVolume(float volume, int findId, int componentIndex);

private:
    struct Place {
        std::string path{};
        bool isFullPath = true;
        std::shared_ptr<resource::ResInfo> download{};
    };
    static Place Find(const std::string& name);
    /// Before it plays a film from there.
    void Watch(engine::VideoPlayer& player, const Place& film);
    void OnPlayerEvent(engine::VideoPlayer& player, engine::VideoEvent event, const std::string&);
    void FinishMovie();
    void NotifyFinished();

    engine::Handle<MovieView> movieView_;
    std::optional<int> callbackId_;                                        ///< of the film that plays
    std::map<std::string, std::shared_ptr<resource::ResInfo>> downloads_;  ///< that were played, by their paths
};

}  // namespace media
