#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "core/objects/OnDemand.h"
#include "core/stream/Bytes.h"
#include "engine/scene/Component.h"
#include "engine/web/WebRequest.h"

namespace engine {
class AssetBundle;
class AudioClip;
class Texture2D;
}  // namespace engine

namespace core {

/// Web requests for the client and its scripts, and the way of other threads to the main one.
///
/// Lives on the node "Game". Requests run beside the frames; what they call comes on the main thread in a
/// later frame, also after a failure unless said otherwise, and may be empty. They end with the component. An answer
/// that is a text has 16 MB at most.
class HttpUtils : public engine::Component {
    ENGINE_TYPE(HttpUtils);

private:
    static HttpUtils& Find();

public:
    using Request = std::shared_ptr<engine::WebRequest>;
    using OnRequest = engine::Delegate<void(Request)>;
    template <class T>
    using OnAsset = engine::Delegate<void(T*)>;  ///< null after a failure

    /// Made at its first use. Throws while there is no such node.
    static constexpr OnDemand<HttpUtils, &Find> Instance{};

    void Get(std::string url, OnRequest onDone);
    void PostForm(std::string url, const std::vector<std::pair<std::string, std::string>>& fields, OnRequest onDone);
    void PostMultipart(std::string url, std::vector<engine::FormPart> parts, OnRequest onDone);
    void UploadBytes(std::string url, const Bytes& bytes, engine::Delegate<void(bool)> onDone, std::string contentType);

    void GetTexture(std::string url, OnAsset<engine::Texture2D> onDone);
    using OnPicture = engine::Delegate<void(const std::string& url, engine::Texture2D*)>;
    /// Also saves the picture's file, unless the path is empty. A failure to save is only logged.
    void DownloadTexture(std::string url, OnPicture onDone, std::string savePath = {});
    void DownloadAssetBundle(std::string url, OnAsset<engine::AssetBundle> onDone);
    /// Not called after a failure.
    void GetAudioClip(std::string url, OnAsset<engine::AudioClip> onDone);
    static constexpr std::int64_t kLongestText = 16 << 20, kLongestFile = 256 << 20;  ///< bytes
    /// Within 30 seconds. The file is replaced whole; where it can't be written, the request has failed.
    void DownloadFile(std::string url, std::string path, OnRequest onDone, bool logErrors,
                      std::int64_t longest = kLongestFile);

    /// One of the two texts is empty. Without a content type it is that of a form.
    using OnReply = engine::Delegate<void(const std::string& reply, const std::string& error)>;
    void PostWebRequestAsync(std::string url, std::string text, OnReply onDone = {}, std::string contentType = {},
                             std::string requestEncoding = "utf-8", std::string responseEncoding = "utf-8");

    // These three wait for the server. Any thread.

    /// Empty after a failure. The device's id precedes the text.
    static std::string PostWebRequest(const std::string& url, const std::string& text);
    /// 0 after a failure, -1 where the server doesn't tell. Waits a second at most.
    static std::int64_t GetRemoteContentLength(const std::string& url);
    /// For engine::BlockingDownload, as content servers like it.
    static engine::WebCall CreateHttpWebRequest(const std::string& url);

    /// The phone's part of the client tells it. Any thread.
    static inline engine::Delegate<std::string()> DeviceId;

    /// Calls it once, on the main thread in the next update. Equal ones count as one. Any thread.
    static void AddUpdateCallback(engine::Delegate<void()> callback);
    static void RemoveUpdateCallback(const engine::Delegate<void()>& callback);

    void Update() override;

private:
    using Component::Start;  // else the next one hides it
    void Start(engine::WebCall call, OnRequest onDone, int timeout = 0, std::int64_t longest = kLongestFile);
    void StartText(engine::WebCall call, OnRequest onDone);
};

}  // namespace core
