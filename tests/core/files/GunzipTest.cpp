/*
 * Unpacks a known gzip stream and checks that cut, foreign and oversized input is refused with
 * DataError.
 */
#include <gtest/gtest.h>
#include <zlib.h>

#include "core/files/Gunzip.h"
#include "core/files/Text.h"
#include "engine/files/File.h"
#include "engine/log/Error.h"

namespace core {
namespace {

using namespace ZipUtil;

TEST(Gzip, BecomesText) {
    // "协议" three times, as gzip packs it.
    const Bytes packed = {0x1f, 0x8b, 0x08, 0x00, 0x00, 0x00, 0x00, 0x00, 0x02, 0x03, 0x7b, 0xda, 0xdb, 0xff, 0x62,
                          0xdd, 0xba, 0xa7, 0x48, 0x24, 0x00, 0x05, 0x5d, 0x04, 0x51, 0x12, 0x00, 0x00, 0x00};
    EXPECT_EQ(GunzipToString({}), "");
    EXPECT_EQ(GunzipToString(packed), "协议协议协议");
    EXPECT_THROW(GunzipToString(std::span(packed).first(20)), engine::DataError);
    EXPECT_THROW(GunzipToString(ToBytes("no gzip")), engine::DataError);

    // Packs 70 pieces of 1 MiB of zeros into a small file that unpacks to more than Gunzip
    // accepts. gzclose has to come before the reading, because it writes out what zlib still
    // holds.
    const gzFile endless = gzopen("endless.gz", "wb1");
    for (int i = 0; i < 70; ++i) gzwrite(endless, Bytes(1 << 20).data(), 1 << 20);
    gzclose(endless);
    EXPECT_THROW(Gunzip(engine::File::ReadBytes("endless.gz")), engine::DataError) << "it would take all memory";
}

}  // namespace
}  // namespace core
