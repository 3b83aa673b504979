#pragma once

#include <string>

#include "core/math/LongValue.h"

/// Keeps the last messages of private conversations and the settings of the chat's channels on the device.
///
/// Files lie in "cc" and "cchannel" below the write path. A failure to write is only logged. Main thread only.
namespace client::ChatCacheUtil {

/// So many messages of a conversation are loaded, and at least so many kept.
inline constexpr int CacheLineMax = 50;

/// Hands the stored messages to the scripts, oldest first; once in a run. Those that this run has added are
/// with the scripts already. The number that scripts ask for doesn't count.
void LoadCache(core::LongValue first, core::LongValue second, int number = CacheLineMax);
void AddCache(core::LongValue first, core::LongValue second, const std::string& message);
void DeleteCache(core::LongValue first, core::LongValue second);
/// Has every conversation load once more.
void ClearCache();

void AddChannelCache(core::LongValue id, int a, int b, int c);
/// The three numbers, with "," between them.
std::string GetChannelCache(core::LongValue id);

/// A text as the numbers of its bytes, with "," between them. DecodeStr throws engine::DataError.
std::string EecodeStr(const std::string& text);
std::string DecodeStr(const std::string& numbers);

}  // namespace client::ChatCacheUtil
