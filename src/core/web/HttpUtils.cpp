/*
 * Runs web requests as routines of one component and turns their answers into texts, pictures,
 * bundles, sounds or files. The asynchronous calls go through Start, which hands a shared request
 * to Run; Run waits for it and then calls a lambda that checks for failure and converts the bytes.
 * Pictures take a second routine, which decodes on a thread of its own. PostWebRequest and
 * GetRemoteContentLength block the caller instead. Apart from requests, a queue under a mutex
 * carries callbacks from other threads to Update.
 */
#include "core/web/HttpUtils.h"

#include <algorithm>
#include <deque>
#include <future>
#include <mutex>

#include "core/files/ClientLog.h"
#include "core/files/FileUtils.h"
#include "core/log/Secrets.h"
#include "engine/bundle/AssetBundle.h"
#include "engine/graphics/Picture.h"
#include "engine/graphics/Texture.h"
#include "engine/log/Log.h"
#include "engine/objects/Guard.h"
#include "engine/scene/Node.h"
#include "engine/sound/AudioClip.h"
#include "engine/strings/Encoding.h"
#include "engine/strings/Utf8.h"
#include "engine/web/BlockingDownload.h"

namespace core {

ENGINE_DEFINE(HttpUtils, engine::Component, "CCore.Util.HttpUtils") {}

namespace {

struct UpdateQueue {
    std::mutex mutex;
    std::deque<engine::Delegate<void()>> callbacks;

    static UpdateQueue& Get() {
        // The queue is never destroyed, so a thread that still runs while the program's statics
        // are torn down finds a valid mutex.
        static UpdateQueue& queue = *new UpdateQueue;
        return queue;
    }
};

bool HasFailed(const HttpUtils::Request& request) {
    return request->HasNetworkError() || request->HasHttpError();
}

engine::Routine Run(HttpUtils::Request request, HttpUtils::OnRequest onDone) {
    // Lives in the routine's frame. If the routine is destroyed while it waits, the destructor
    // disposes of the unfinished request; after a normal end the request is done and stays usable
    // for whoever still shares it.
    struct Ending {
        HttpUtils::Request request;
        ~Ending() {
            if (!request->IsDone()) request->Dispose();
        }
    } ending{request};
    request->Send();
    co_await request;
    onDone(request);
}

/// False where it is none, or memory has run out. One after the other: phones have no room for many.
bool DecodePicture(const engine::WebRequest& request, engine::Picture::Bytes& picture) {
    static std::mutex s_decoding;
    std::lock_guard lock(s_decoding);
    bool isPicture = false;
    engine::Guard("a picture from the web", [&] { isPicture = engine::Picture::Decode(request.Bytes(), picture); });
    return isPicture;
}

/// Decodes beside the frames, since that takes longer than one.
engine::Routine ShowPicture(HttpUtils::Request request, HttpUtils::OnPicture onDone, std::string savePath) {
    engine::Picture::Bytes picture;
    // Has to be declared after the picture. The thread writes into this frame by reference, and
    // the future of std::async waits for its thread when destroyed; as locals go in reverse order,
    // a routine that is cut short waits before the picture and the request vanish.
    std::future<bool> decoding;
    engine::Guard("a thread for a picture", [&] {
        decoding =
            std::async(std::launch::async, [&] { return !HasFailed(request) && DecodePicture(*request, picture); });
    });
    // Asks once per check without blocking. A future that isn't valid means that no thread could
    // be started; the wait then ends at once and the texture stays null.
    engine::Until decoded([&decoding] {
        return !decoding.valid() || decoding.wait_for(std::chrono::seconds(0)) == std::future_status::ready;
    });
    co_await decoded;
    engine::Texture2D* texture = nullptr;
    // The thread has finished by now, so the picture can be moved out. The texture is made here
    // and not on the thread, which only decodes.
    if (decoding.valid() && decoding.get()) {
        texture = engine::Create<engine::Texture2D>();
        texture->Show(std::move(picture));
        if (!savePath.empty()) FileUtils::CreateFile(savePath, "", request->Bytes());
    } else if (!HasFailed(request)) {
        engine::Log::Error("no picture at " + WithoutSecrets(request->call.url));
    }
    if (onDone)
        onDone(request->call.url, texture);
    else if (texture)
        engine::DestroyImmediate(texture);  // whoever asked for it is gone
}

std::string Convert(std::string text, const std::string& from, const std::string& to) {
    // Names are compared without case, so "UTF-8" to "utf-8" returns the text untouched.
    if (engine::ToLower(from) == engine::ToLower(to)) return text;
    return *engine::ConvertEncoding(text, from, to, "?");
}

}  // namespace

HttpUtils& HttpUtils::Find() {
    static engine::Handle<HttpUtils> s_inst;
    // The handle is tested on each call, so the component is looked up or added again once the
    // handle has lost it.
    if (!s_inst) s_inst = engine::Handle<engine::Node>(engine::Node::Find("Game"))->GetOrAddComponent<HttpUtils>();
    return *s_inst;
}

void HttpUtils::Start(engine::WebCall call, OnRequest onDone, int timeout, std::int64_t longest) {
    // The request is shared because Run, its callback and a following ShowPicture may all hold it.
    // The timeout is 0 for all callers but DownloadFile, which passes 30.
    auto request = std::make_shared<engine::WebRequest>(std::move(call));
    request->timeout = timeout;
    request->bodyLimit = longest;
    StartRoutine(Run(request, std::move(onDone)));
}

void HttpUtils::StartText(engine::WebCall call, OnRequest onDone) {
    Start(std::move(call), std::move(onDone), 0, kLongestText);
}

void HttpUtils::Get(std::string url, OnRequest onDone) {
    StartText(std::move(url), std::move(onDone));
}

void HttpUtils::PostForm(std::string url, const std::vector<std::pair<std::string, std::string>>& fields,
                         OnRequest onDone) {
    StartText(engine::WebCall::PostForm(std::move(url), fields), std::move(onDone));
}

void HttpUtils::PostMultipart(std::string url, std::vector<engine::FormPart> parts, OnRequest onDone) {
    engine::WebCall call(std::move(url));
    call.parts = std::move(parts);
    StartText(std::move(call), std::move(onDone));
}

void HttpUtils::UploadBytes(std::string url, const Bytes& bytes, engine::Delegate<void(bool)> onDone,
                            std::string contentType) {
    // The bytes are copied into the call, so the caller may drop them as soon as this returns.
    StartText(engine::WebCall::Post(std::move(url), {bytes.begin(), bytes.end()}, std::move(contentType)),
              [onDone](Request request) { onDone(!HasFailed(request)); });
}

void HttpUtils::GetTexture(std::string url, OnAsset<engine::Texture2D> onDone) {
    DownloadTexture(std::move(url), [onDone](const std::string&, engine::Texture2D* texture) { onDone(texture); });
}

void HttpUtils::DownloadTexture(std::string url, OnPicture onDone, std::string savePath) {
    // The download's callback starts a second routine on the same component. It does so after a
    // failure too, since ShowPicture is what reports the null texture.
    Start(std::move(url), [=, this](Request request) { StartRoutine(ShowPicture(request, onDone, savePath)); });
}

void HttpUtils::DownloadAssetBundle(std::string url, OnAsset<engine::AssetBundle> onDone) {
    Start(std::move(url), [onDone](Request request) {
        onDone(HasFailed(request) ? nullptr : engine::AssetBundle::LoadFromMemory(request->TakeBytes()));
    });
}

void HttpUtils::GetAudioClip(std::string url, OnAsset<engine::AudioClip> onDone) {
    Start(std::move(url), [onDone](Request request) {
        if (HasFailed(request)) return;
        auto* clip = engine::Create<engine::AudioClip>();
        // On success the clip passes to the callback. Otherwise nobody else knows of it, so it has
        // to be destroyed here.
        if (clip->LoadFile(request->Bytes())) return onDone(clip);
        engine::Log::Error("no sound at " + WithoutSecrets(request->call.url));
        engine::DestroyImmediate(clip);
    });
}

void HttpUtils::DownloadFile(std::string url, std::string path, OnRequest onDone, bool logErrors,
                             std::int64_t longest) {
    ClientLog::Info("DownloadFile url=" + WithoutSecrets(url) + "   downloadFilePathAndName = " + path);
    // Captures copies, since it runs after DownloadFile has returned. Writing comes first: a
    // failed write marks the request as failed, so that the log and the callback below see it just
    // like a failed download. After a failed download the file isn't touched.
    auto save = [=](Request request) {
        if (!HasFailed(request) && !FileUtils::CreateFile(path, "", request->Bytes()))
            request->Fail("can't write " + path);
        if (logErrors && HasFailed(request))
            engine::Log::Error("_DownloadFile：" + WithoutSecrets(url) + "  \n Error:" + request->ErrorText());
        onDone(request);
    };
    ClientLog::Info("IEnumeratorDownloadFile url=" + WithoutSecrets(url) + "   downloadFilePathAndName = " + path);
    Start(url, save, 30, longest);
}

void HttpUtils::PostWebRequestAsync(std::string url, std::string text, OnReply onDone, std::string contentType,
                                    std::string requestEncoding, std::string responseEncoding) {
    if (contentType.empty()) contentType = "application/x-www-form-urlencoded;charset=" + requestEncoding;
    // A conversion that throws counts as a failure like one of the network. The reply is then
    // still empty, because the exception comes before the assignment.
    auto report = [=](Request request) {
        std::string reply, error = request->ErrorText();
        try {
            if (error.empty()) reply = Convert(request->Text(), responseEncoding, "utf-8");
        } catch (const std::exception& failure) {
            error = failure.what();
        }
        const bool hasFailed = !error.empty();
        // Failures are logged even without a callback, successes only with one. The sent text is
        // added only below 500 bytes: 499 are logged, 500 are not.
        if (hasFailed || onDone) {
            engine::Log::Info((hasFailed ? "PostWebRequestAsync Error " : "PostWebRequestAsync Data ") +
                              WithoutSecrets(reply) + error);
            if (text.size() < 500)
                engine::Log::Info((hasFailed ? "PostWebRequestAsync Error data " : "PostWebRequestAsync Result ") +
                                  WithoutSecrets(text));
        }
        onDone(reply, hasFailed ? "url:" + WithoutSecrets(url) + " error:" + error : "");
    };
    // Only the body is converted; the text that the lambda above captured for the log stays UTF-8.
    StartText(engine::WebCall::Post(url, Convert(text, "utf-8", requestEncoding), contentType), report);
}

std::string HttpUtils::PostWebRequest(const std::string& url, const std::string& text) {
    const std::string id = DeviceId();
    std::string reply;
    bool isDone = engine::Guard("PostWebRequest", [&] {
        // With the id "12" and the text "a=1" the body is "IMEI:12", a line break and "a=1".
        // Without an id the text goes out alone.
        reply = engine::BlockingDownload(engine::WebCall::Post(url, id.empty() ? text : "IMEI:" + id + "\n" + text))
                    .ReadText();
    });
    if (!isDone) ClientLog::Warn("PostWebRequest fail:" + WithoutSecrets(url));
    return reply;
}

std::int64_t HttpUtils::GetRemoteContentLength(const std::string& url) {
    // Assigned only after Open has succeeded, so an exception on the way leaves the 0 that stands
    // for failure.
    std::int64_t length = 0;
    engine::Guard("GetRemoteContentLength", [&] {
        engine::BlockingDownload download(CreateHttpWebRequest(url));
        download.responseTimeout = std::chrono::seconds(1);
        download.Open();
        length = download.ContentLength();
    });
    return length;
}

engine::WebCall HttpUtils::CreateHttpWebRequest(const std::string& url) {
    engine::WebCall call(url);
    // The address is lowered first, so a scheme in capitals counts as well.
    call.isHttp10 = engine::ToLower(url).starts_with("https");
    return call;
}

void HttpUtils::AddUpdateCallback(engine::Delegate<void()> callback) {
    // Not by its truth: whether an engine object still lives is for the main thread to ask.
    if (callback == engine::Delegate<void()>()) return;
    UpdateQueue& queue = UpdateQueue::Get();
    // A callback that is just running has already left the queue, so it can add itself again for
    // the next update.
    std::lock_guard lock(queue.mutex);
    if (std::ranges::find(queue.callbacks, callback) == queue.callbacks.end())
        queue.callbacks.push_back(std::move(callback));
}

void HttpUtils::RemoveUpdateCallback(const engine::Delegate<void()>& callback) {
    UpdateQueue& queue = UpdateQueue::Get();
    std::lock_guard lock(queue.mutex);
    std::erase(queue.callbacks, callback);
}

void HttpUtils::Update() {
    UpdateQueue& queue = UpdateQueue::Get();
    // The count is taken before the first call. With two waiting and the first adding a third, it
    // goes 2, 1, 0 and the third stays.
    std::unique_lock lock(queue.mutex);
    // What the callbacks add waits for the next update. One that they remove is not called.
    for (std::size_t left = queue.callbacks.size(); left > 0 && !queue.callbacks.empty(); --left) {
        engine::Delegate<void()> callback = std::move(queue.callbacks.front());
        queue.callbacks.pop_front();
        // Callbacks may add or remove others, which takes this same mutex; std::mutex can't be
        // locked twice by one thread, so holding it here would hang. Other threads can add
        // meanwhile, too.
        lock.unlock();
        engine::Guard("an update callback failed:", callback);
        // Releases what the callback holds while the mutex is still free, in case a destructor in
        // there uses the queue.
        callback = {};
        lock.lock();
    }
}

}  // namespace core
