#pragma once

#include "resource/questions/URLLoaderBase.h"

namespace resource {

/// Brings bytes off the disk or over HTTP, and bundles over HTTP.
///
/// A worker ends each load: it reads the file, or checks what a server has sent and keeps it for the next time,
/// and unscrambles the bytes. A server's file is refused when its sum isn't that of the record.
std::unique_ptr<URLLoaderBase> MakeByteLoader(URLLoaderKind kind);

/// Brings bundles off the disk, read ahead by a worker.
std::unique_ptr<URLLoaderBase> MakeBundleLoader();

}  // namespace resource
