#pragma once

#include <string>

#include "core/stream/Bytes.h"

namespace net {

/// Downloads files for scripts. The outcome comes as one text to a script callback: "exist" for a file that
/// was there already, "ok", "networkerror", or "unknow" where something else went wrong.
///
/// `force` downloads a file again that is there. Without an address nothing happens at all, except that
/// DownloadStringFile fails. Main thread only.
class HttpBridge {
public:
    static void DownloadFile(const std::string& url, const std::string& savePath, int callbackId, bool force,
                             bool logErrors);
    /// The callback gets the file's text, or "ERROR".
    static void DownloadStringFile(const std::string& url, const std::string& savePath, int callbackId, bool force,
                                   bool logErrors);
    /// A file of messages: what it holds reaches the scripts as if it came from the game server, and then
    /// there is no callback.
    static void DownloadByteFile(const std::string& url, const std::string& savePath, int callbackId, bool force,
                                 bool logErrors, bool littleEndian);
    static void UnPackBytes(core::Bytes bytes, bool littleEndian, int callbackId);

    /// Hands over the next decoded file, once a frame.
    static void SingletonUpdate(float time, float deltaTime);
};

}  // namespace net
