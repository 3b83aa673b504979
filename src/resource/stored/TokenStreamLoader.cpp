/*
 * Reads a stream as records, each a token and what belongs to it, in steps of limited time.
 * ParseStep passes each token to the subclass's HandleToken until the end token or invalid data
 * stops it. The stream's position and m_repeatToken carry the state from step to step, so a loader
 * must not be run again once it has returned true.
 */
#include "resource/stored/TokenStreamLoader.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "core/text/RuntimeUtil.h"
#include "engine/log/Error.h"

namespace resource {
namespace {
constexpr const char* kUnexpectedEnd = "Unexpected end of file";
}

ENGINE_DEFINE(TokenStreamLoader, LoaderObject, "Tessark.ResourceSystem.ResourceLoader.TokenStreamLoader") {}

bool TokenStreamLoader::ParseStep(double start, float budget) {
    m_stepStart = start;
    m_stepBudget = budget;
    try {
        for (int token = ReadToken();;) {
            if (token == EndToken()) {
                OnFinished();
                break;
            }
            if (m_stream->GetRemaining() == 0) OnUnexpectedEnd();
            if (token == kVersionToken) {
                m_version = m_stream->ReadInt();
                OnVersionRead();
            } else {
                HandleToken(token);
            }
            // Leaves before m_repeatToken is cleared, so the flag still stands when the next step
            // calls ReadToken.
            if (!m_valid || (!ParseAtOnce() && IsTimeUp())) break;
            if (!std::exchange(m_repeatToken, false)) token = ReadToken();
        }
    } catch (const std::exception&) {
        m_valid = false;
        throw;
    }
    return m_finished || !m_valid;
}

bool TokenStreamLoader::IsTimeUp() const {
    return core::RuntimeUtil::RealTimer() - m_stepStart >= m_stepBudget;
}

int TokenStreamLoader::ReadToken() {
    if (!m_stream || m_stream->GetRemaining() < sizeof(std::int32_t)) OnUnexpectedEnd();
    return m_stream->ReadInt();
}

void TokenStreamLoader::OnUnexpectedEnd() {
    throw engine::DataError(kUnexpectedEnd);
}

engine::Quaternion TokenStreamLoader::ReadRotation() {
    const engine::Vector3 v = m_stream->ReadVector3();
    // Scales (x/w, y/w, z/w, 1) to length 1: a stored (1, 0, 0) gives about (0.707, 0, 0, 0.707).
    const float length = std::sqrt(v.x * v.x + v.y * v.y + v.z * v.z + 1);
    return {v.x / length, v.y / length, v.z / length, 1 / length};
}

int ReadCount(core::QelmarStream& stream, std::size_t bytesEach) {
    const int count = std::max(stream.ReadInt(), 0);
    // Divides, as a product could overflow: 10 bytes left at 4 each allow 2.
    if (static_cast<std::size_t>(count) > stream.GetRemaining() / std::max<std::size_t>(bytesEach, 1))
        throw engine::DataError(kUnexpectedEnd);
    return count;
}

}  // namespace resource
