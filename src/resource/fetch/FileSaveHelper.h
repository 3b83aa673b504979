#pragma once

#include <string>

#include "core/stream/Bytes.h"

namespace resource {

/// Writes downloaded files beside the frames.
class FileSaveHelper {
public:
    /// Replaces the file where the bytes have the expected sum, in capital digits; "0" fits any. Otherwise what
    /// was there stays. Main thread only.
    static void SaveFile(const std::string& path, core::Bytes bytes, const std::string& md5);
};

}  // namespace resource
