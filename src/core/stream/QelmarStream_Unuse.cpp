/*
 * Narrows the stream to bare deflate and to seeking in write streams only, by hiding functions of
 * the base class, which are not virtual: a call through a QelmarStream reference still gets the
 * base behaviour.
 */
#include "core/stream/QelmarStream_Unuse.h"

#include "core/stream/Zlib.h"
#include "engine/files/File.h"
#include "engine/log/Log.h"

namespace core {

void QelmarStream_Unuse::Seek(std::size_t position) {
    if (IsRead())
        engine::Log::Error("read stream can not seek!");
    else
        QelmarStream::Seek(position);
}

int QelmarStream_Unuse::Read(std::span<std::uint8_t> buffer) {
    // A closed stream gives 0, but content shorter than the buffer throws.
    if (ReadBytes(buffer, static_cast<int>(buffer.size())) < 0) return buffer.data() ? 0 : -1;
    return static_cast<int>(GetPosition());
}

bool QelmarStream_Unuse::Uncompress() {
    CheckWrite();
    return QelmarStream::Uncompress("deflate");
}

void QelmarStream_Unuse::SaveCompressedTo(const std::string& path) const {
    engine::File::Write(path, ZlibUtil::DeflateRaw(GetBytes()));
}

}  // namespace core
