#pragma once

#include <memory>
#include <vector>

#include "net/wire/ByteReader.h"
#include "net/wire/MessageData.h"
#include "net/wire/PoolFirstTypeCC.h"

namespace net {

/// Decodes the bodies of messages. Any thread may call it.
namespace MessageParser {

/// The table in force; null until there is one.
std::shared_ptr<const PoolFirstTypeCC> Table();
void SetTable(std::shared_ptr<const PoolFirstTypeCC> table);
/// Main thread: takes up the definitions that the last run kept, for a server whose version is still the same.
void InitData();

/// What came of one body: an object for ids that are registered, else the values that were added. Throws
/// where the body doesn't fit its fields; `values` is then of no use.
std::unique_ptr<ReceivedMessage> Parse(ByteReader& body, int id, const PoolFirstTypeCC* table, MessageData& values,
                                       int collectionLimit = 20000);

/// Main thread: calls the handlers. One that throws is logged.
void Dispatch(std::vector<ReceivedMessage> messages);

}  // namespace MessageParser
}  // namespace net
