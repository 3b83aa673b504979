/*
 * Checks the AES and XOR ciphers and the MD5 sums against known results, round trips and broken
 * input. The AES key and vector and the XOR key are shared variables of CipherUtil which the tests
 * overwrite, so the order of the steps matters. The MD5 test works on files in the current folder.
 */
#include <numeric>

#include <gtest/gtest.h>

#include "core/files/CipherUtil.h"
#include "core/files/Md5Util.h"
#include "core/files/Text.h"
#include "engine/files/File.h"

namespace core {
namespace {

using namespace CipherUtil;

TEST(Aes, PadsEveryTextAndRefusesBrokenOnes) {
    // Has to run before the iota calls replace the settings' key and vector.
    EXPECT_EQ(AesDecrypt(*AesEncrypt(ToBytes("with the settings' own key"))), ToBytes("with the settings' own key"));
    std::iota(aesKey.begin(), aesKey.end(), 0);
    std::iota(aesVector.begin(), aesVector.end(), 16);
    const Bytes coded = {0xd5, 0xc7, 0x56, 0x73, 0x5f, 0xf7, 0x71, 0xe6, 0x1f, 0x3a, 0x8f,
                         0x11, 0xe1, 0x24, 0x13, 0x92, 0xb7, 0xf7, 0x1d, 0x27, 0x21, 0x12,
                         0xf0, 0xf3, 0x56, 0xcc, 0xac, 0x8e, 0x41, 0xf7, 0xbb, 0x36};
    // Sixteen bytes fill one block exactly, yet the padding still adds a whole block, hence 32
    // coded bytes.
    EXPECT_EQ(AesEncrypt(ToBytes("sixteen bytes ok")), coded);
    EXPECT_EQ(AesDecrypt(coded), ToBytes("sixteen bytes ok"));
    EXPECT_EQ(AesEncrypt({})->size(), 16u);
    EXPECT_EQ(AesDecrypt(*AesEncrypt({})), Bytes());
    EXPECT_EQ(AesDecrypt(std::span(coded).first(15)), std::nullopt);
    EXPECT_EQ(AesDecrypt(std::span(coded).first(16)), std::nullopt) << "without its padding";
    EXPECT_EQ(AesDecrypt({}), std::nullopt);
}

TEST(Xor, ChangesEverySecondByte) {
    const Bytes usual = xorKey;
    struct Case {
        Bytes key, result;
    };
    // The bytes start as zeros, so the result shows which key byte hit each place. Only even
    // places change, and place i takes key[i % size]: with three key bytes, places 0, 2 and 4 take
    // key[0], key[2] and key[1].
    for (const auto& [key, result] :
         {Case{{1, 2}, {1, 0, 1, 0, 1}}, {{1, 2, 4}, {1, 0, 4, 0, 2}}, {{}, {0, 0, 0, 0, 0}}}) {
        xorKey = key;
        Bytes bytes(5);
        XorEncrypt(bytes);
        EXPECT_EQ(bytes, result);
        XorDecrypt(bytes);
        EXPECT_EQ(bytes, Bytes(5));
    }
    xorKey = usual;
}

TEST(Md5, OfBytesAndFiles) {
    const std::string sum = "900150983CD24FB0D6963F7D28E17F72";
    EXPECT_EQ(Md5Util::GetBytesMd5(ToBytes("abc")), sum);
    engine::File::Write("sum", "abc");
    std::int64_t length;
    EXPECT_EQ(Md5Util::GetFileMd5WithLength("sum", length), sum);
    EXPECT_EQ(length, 3);
    for (const char* path : {"no such file", "."}) {
        EXPECT_EQ(Md5Util::GetFileMd5WithLength(path, length), "") << path;
        // A failed read sets the length to 0, so the 3 from the earlier call does not linger.
        EXPECT_EQ(length, 0);
    }
    engine::File::Write("empty", "");
    EXPECT_EQ(Md5Util::GetFileMd5("empty"), "D41D8CD98F00B204E9800998ECF8427E");
}

}  // namespace
}  // namespace core
