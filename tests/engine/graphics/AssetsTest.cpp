/*
 * Checks the assets that drawing is built on: property sheets, materials, textures, picture files,
 * meshes and pooled render textures. None of it opens a window, so what is tested is the data on
 * the CPU side. Picture files are partly written by the encoders under test and partly put
 * together byte by byte in MakePng and MakePrint, for kinds of file the encoders aren't asked for
 * here. The objects that tests leave behind are destroyed together when the fixture ends.
 */
#include <algorithm>
#include <array>

#include <gtest/gtest.h>

#include "engine/graphics/Material.h"
#include "engine/graphics/Picture.h"
#include "engine/graphics/Primitives.h"
#include "engine/graphics/RenderTexture.h"
#include "engine/log/Error.h"
#include "engine/log/Log.h"

namespace engine {
namespace {

struct AssetsTest : testing::Test {
    // Tests create objects without freeing them, and shared primitives and pooled textures would
    // otherwise live on into the next test.
    ~AssetsTest() override { ObjectStore::Clear(); }
};

TEST_F(AssetsTest, PropertiesKeepTheirNumbersAndTheirValues) {
    PropertyId color("_Color");
    EXPECT_EQ(color, PropertyId(std::string("_Color")));
    EXPECT_EQ(PropertyId(color.Number()).Name(), "_Color");
    // A number that was never given out has an empty name, and below, a value set under it is
    // dropped without an error.
    EXPECT_EQ(PropertyId(-1).Name(), "");

    PropertySheet sheet;
    EXPECT_TRUE(sheet.IsEmpty());
    sheet.SetFloat(-1, 5);
    EXPECT_EQ(sheet.GetFloat(-1), 0);
    sheet.SetColor(color, {1, 2, 3, 4});
    std::vector<Vector4> few{{1, 1, 1, 1}}, many{{2, 2, 2, 2}, {3, 3, 3, 3}, {4, 4, 4, 4}};
    sheet.SetVectorArray("_List", few);
    // The list grows from one entry to three and shrinks back to one. Each read must return the
    // length that was set last, with nothing left over from the longer list.
    sheet.SetVectorArray("_List", many);
    EXPECT_EQ(sheet.GetVectorArray("_List"), many);
    sheet.SetVectorArray("_List", few);
    EXPECT_EQ(sheet.GetVectorArray("_List"), few);
    EXPECT_EQ(sheet.GetColor(color), (Color{1, 2, 3, 4}));
    sheet.SetMatrix("_Move", Matrix4x4::Translate({1, 2, 3}));
    EXPECT_EQ(sheet.GetMatrix("_Move"), Matrix4x4::Translate({1, 2, 3}));

    // A scale that was never set reads as one, not as zero, since zero would shrink the texture to
    // a single point.
    EXPECT_EQ(sheet.GetTextureScale("_MainTex"), (Vector2{1, 1}));
    sheet.SetTextureOffset("_MainTex", {0.5f, 0.25f});
    sheet.SetTextureScale("_MainTex", {2, 3});
    // Scale and offset share one vector, with scale in x and y and offset in z and w. Setting one
    // half must leave the other as it was.
    EXPECT_EQ(sheet.GetVector("_MainTex_ST"), (Vector4{2, 3, 0.5f, 0.25f}));
}

TEST_F(AssetsTest, MaterialsReadWhatTheyLackFromTheirShader) {
    EXPECT_EQ(Shader::Find("no such shader"), nullptr);
    Shader* model = Shader::Find("tessark/specific/zr/player_flow_light_phone");
    EXPECT_EQ(model, Shader::Find("tessark/specific/zr/player_flow_light_phone"));
    Material* material = Create<Material>(model);
    // Nothing has been set on the material yet, so this value comes from the shader's defaults.
    EXPECT_EQ(material->MainColor(), kWhite);
    EXPECT_TRUE(material->HasProperty("_FlashCol"));
    EXPECT_FALSE(material->HasProperty("_LightMap"));
    EXPECT_EQ(material->RenderQueue(), 2000);
    int shadow = material->FindPass("SHADOW");
    ASSERT_GE(shadow, 0);
    // Passes are switched by this name and not by the one FindPass takes, so "SHADOW" is turned
    // off through "Vertex".
    EXPECT_EQ(model->PassSwitch(shadow), "Vertex");
    material->SetPassEnabled("Vertex", false);
    EXPECT_FALSE(material->IsPassEnabled("Vertex"));

    material->SetFloat("_LightMap_Level", 3);
    material->SetMainColor({1, 0, 0, 1});
    material->SetRenderQueue(1999);
    material->EnableKeyword("GOLD");
    Material* copy = material->Copy();
    // Values, queue, keywords and switched passes belong to the material and survive the change of
    // shader, even where the new shader may not use them. Passes belong to the shader, so "SHADOW"
    // can no longer be found.
    copy->SetShader(Shader::Find("Unlit/Text"));
    copy->SetMainColor({0, 1, 0, 1});
    EXPECT_EQ(copy->GetFloat("_LightMap_Level"), 3);
    EXPECT_EQ(copy->RenderQueue(), 1999);
    EXPECT_TRUE(copy->IsKeywordEnabled("GOLD"));
    EXPECT_FALSE(copy->IsPassEnabled("Vertex"));
    EXPECT_EQ(copy->FindPass("SHADOW"), -1);
    EXPECT_EQ(material->MainColor(), (Color{1, 0, 0, 1}));

    Material* bare = Create<Material>();
    // Without a shader a material has just the properties that were set on it.
    EXPECT_FALSE(bare->HasProperty("_Color"));
    bare->SetMainColor(kBlack);
    EXPECT_TRUE(bare->HasProperty("_Color"));
    bare->SetMainTexture(Create<Texture2D>(4, 4));
    DestroyImmediate(bare->MainTexture());
    // A destroyed texture reads as null, so the material never hands out a dead object.
    EXPECT_EQ(bare->MainTexture(), nullptr);
}

TEST_F(AssetsTest, TexturesHoldPixelsInTheirFormat) {
    // Narrow formats round to the nearest step and spread back over 0 to 255. In Rgb565, 200
    // becomes 24 of 31 and reads as 197, 100 becomes 25 of 63 and reads as 101, and 50 becomes 6
    // of 31 and reads as 49. Packed, that is 0xC326, stored with the low byte first. A channel
    // that the format lacks reads as 255.
    struct {
        TextureFormat format;
        Color32 read;  ///< after 200, 100, 50, 150 was written
        std::vector<std::uint8_t> bytes;
    } cases[] = {
        {TextureFormat::Alpha8, {255, 255, 255, 150}, {150}},
        {TextureFormat::Rgb24, {200, 100, 50, 255}, {200, 100, 50}},
        {TextureFormat::Rgba32, {200, 100, 50, 150}, {200, 100, 50, 150}},
        {TextureFormat::Argb32, {200, 100, 50, 150}, {150, 200, 100, 50}},
        {TextureFormat::Rgb565, {197, 101, 49, 255}, {0x26, 0xC3}},
        {TextureFormat::Rgba4444, {204, 102, 51, 153}, {0x39, 0xC6}},
    };
    for (const auto& c : cases) {
        Texture2D* texture = Create<Texture2D>(3, 2, c.format);
        // This is the last pixel of three by two, so its bytes are the last ones of the raw data,
        // where the next check looks for them.
        texture->SetPixel(2, 1, {200, 100, 50, 150});
        EXPECT_EQ(texture->GetPixel(2, 1), c.read) << static_cast<int>(c.format);
        EXPECT_EQ(std::vector(texture->RawData().end() - static_cast<std::ptrdiff_t>(c.bytes.size()),
                              texture->RawData().end()),
                  c.bytes);
        std::vector<std::uint8_t> raw(texture->RawData().begin(), texture->RawData().end());
        // One byte too few is refused, so the size has to match.
        EXPECT_THROW(texture->LoadRawData(std::span(raw).subspan(1)), DataError);
        // Starts inside the texture, but its second column would be x = 3, just past the edge.
        EXPECT_THROW(texture->GetPixels(2, 0, 2, 1), ArgumentError);
        EXPECT_THROW(texture->GetPixels(0, 0, 1, -1), ArgumentError);
    }
    EXPECT_THROW(Create<Texture2D>(1, 1, static_cast<TextureFormat>(99)), DataError);
    // Six billion pixels don't fit into 32 bits. The size must be refused, not wrapped round to a
    // smaller one that could be allocated.
    EXPECT_THROW(Create<Texture2D>(60'000'000, 100), ArgumentError);
    // A compressed format keeps blocks, not single pixels that could be read.
    EXPECT_THROW(Create<Texture2D>(8, 8, TextureFormat::Etc2Rgba8)->GetPixel(0, 0), ArgumentError);
}

TEST_F(AssetsTest, PictureFilesKeepTheirUpperSide) {
    Texture2D* picture = Create<Texture2D>(16, 8);
    std::vector<Color32> pixels(128, {10, 20, 200, 255});
    // Row 0 is the lowest, so the second half of the list is the upper side: yellow above, blue
    // below. Picture files start with the top row, so encoding and decoding both have to turn the
    // rows round.
    std::fill_n(pixels.begin() + 64, 64, Color32(250, 240, 30, 255));
    picture->SetPixels(pixels);
    for (bool png : {true, false}) {
        Texture2D* read = Create<Texture2D>();
        ASSERT_TRUE(read->LoadPicture(png ? picture->EncodePng() : picture->EncodeJpeg(95)));
        EXPECT_EQ(read->Width(), 16);
        EXPECT_EQ(read->Height(), 8);
        // PNG must return the exact value, while JPEG loses a little even at high quality.
        EXPECT_NEAR(read->GetPixel(3, 7).r, 250, png ? 0 : 6);
        EXPECT_NEAR(read->GetPixel(3, 0).b, 200, png ? 0 : 6);
    }
    std::vector<std::uint8_t> file;
    for (bool png : {true, false}) {
        file = png ? picture->EncodePng() : picture->EncodeJpeg(95);
        // Cuts a quarter off the PNG and the last 8 bytes off the JPEG. A file that ends early is
        // refused, not shown half filled.
        file.resize(file.size() - (png ? file.size() / 4 : 8));
        EXPECT_FALSE(picture->LoadPicture(file));
    }
    file = picture->EncodeJpeg(95);
    const auto codes = std::ranges::search(file, std::array<std::uint8_t, 2>{0xFF, 0xC4});
    // 0xFF 0xC4 starts a Huffman table. Two bytes of length and one of table number follow it, so
    // the 16 counts of codes per length begin 5 bytes in.
    std::fill_n(codes.begin() + 5, 16, 255);
    EXPECT_FALSE(picture->LoadPicture(file)) << "a table with more codes than there can be";
    file.insert(file.begin(), 0xFF);
    EXPECT_FALSE(picture->LoadPicture(file)) << "a start may be filled up";
    // A load that fails must leave the pixels the texture had before.
    EXPECT_EQ(picture->GetPixels(), pixels);
}

/// Adler-32 of a few bytes, which newer systems check.
std::string SumOf(const std::string& bytes) {
    std::uint32_t a = 1, b = 0;
    // Adds the byte to a first and then the new a to b. For the bytes 0 and 0x40, a goes 1, 65 and
    // b goes 1, 66. The remainder by 65521 can be left out because so few bytes never reach it.
    for (const char byte : bytes) b += a += static_cast<std::uint8_t>(byte);
    return {static_cast<char>(b >> 8), static_cast<char>(b), static_cast<char>(a >> 8), static_cast<char>(a)};
}

/// Two pixels side by side. Nobody checks the sums of the chunks.
std::string MakePng(char bits, char kind, bool interlaced, const std::string& chunks, const std::string& rows) {
    // The rows come with their filter byte in front. The size must fit into one byte, and so must
    // the chunk length below, which is 11 larger: 2 bytes of zlib header, 5 in front of a stored
    // block and 4 of checksum.
    const auto size = static_cast<char>(rows.size());
    // The block is stored, not compressed, so the rows appear in the file as they are. Its length
    // is followed by the same length with its bits inverted, as the format demands.
    const std::string sum(4, 0), packed = std::string("\x78\1\1", 3) + size + '\0' + static_cast<char>(~size) + '\xFF';
    return "\x89PNG\r\n\x1A\n" + std::string("\0\0\0\xDIHDR\0\0\0\2\0\0\0\1", 16) + bits + kind + '\0' + '\0' +
           static_cast<char>(interlaced) + sum + chunks + std::string(3, 0) + static_cast<char>(rows.size() + 11) +
           "IDAT" + packed + rows + SumOf(rows) + sum;
}

/// One pixel of cyan, magenta, yellow and black.
std::string MakePrint() {
    // The lengths are given because the pieces contain zero bytes, at which a string made from a
    // plain literal would end. They must be changed together with the pieces.
    return std::string("\xFF\xD8\xFF\xEE\0\xE\x41\x64obe\0\x64\0\0\0\0\0", 18) + std::string("\xFF\xDB\0\x43\0", 5) +
           std::string(64, 8) + std::string("\xFF\xC0\0\x14\x8\0\1\0\1\4\1\x11\0\2\x11\0\3\x11\0\4\x11\0", 22) +
           std::string("\xFF\xC4\0\x15\0\1\1\0\0\0\0\0\0\0\0\0\0\0\0\0\0\0\7", 23) +
           std::string("\xFF\xC4\0\x14\x10\1\0\0\0\0\0\0\0\0\0\0\0\0\0\0\0\0", 22) +
           std::string("\xFF\xDA\0\xE\4\1\0\2\0\3\0\4\0\0\x3F\0\xBF\x88\0\xFF\xD9", 21);
}

TEST_F(AssetsTest, PicturesOfAllKinds) {
    const std::string sum(4, 0), palette = std::string("\0\0\0\6PLTE\1\2\3\4\5\6", 14) + sum,
                                 firstIsThin = std::string("\0\0\0\1tRNS\x40", 9) + sum,
                                 lastIsClear = std::string("\0\0\0\2tRNS\xAB\xCD", 10) + sum,
                                 gamma = std::string("\0\0\0\4gAMA\0\1\x86\xA0", 12) + sum;
    // In "palette", 0x40 is binary 01000000, so the pixels are entries 0 and 1, and only entry 0
    // has an alpha listed. In "2 bits", 0x70 starts with 01 and 11, which are 1 and 3 of 3, so 85
    // and 255. In "16 bits" the upper byte is kept, so 0x12FF gives 0x12, and the value equal to
    // the tRNS entry becomes clear. In "interlaced" the second pixel belongs to a later pass, so
    // it has a row and a filter byte of its own.
    const struct {
        const char* what;
        std::string file;
        std::vector<Color32> pixels;
    } cases[] = {
        {"palette", MakePng(1, 3, false, palette + firstIsThin, {0, 0x40}), {{1, 2, 3, 0x40}, {4, 5, 6, 255}}},
        {"2 bits", MakePng(2, 0, false, "", {0, 0x70}), {{85, 85, 85, 255}, {255, 255, 255, 255}}},
        {"16 bits",
         MakePng(16, 0, false, lastIsClear, std::string("\0\x12\xFF\xAB\xCD", 5)),
         {{0x12, 0x12, 0x12, 255}, {0xAB, 0xAB, 0xAB, 0}}},
        {"interlaced", MakePng(8, 4, true, gamma, {0, 10, 20, 0, 30, 40}), {{10, 10, 10, 20}, {30, 30, 30, 40}}},
        {"print", MakePrint(), {{128, 64, 1, 255}}},
    };
    for (const auto& c : cases) {
        Picture::Pixels read;
        EXPECT_TRUE(Picture::Decode({reinterpret_cast<const std::uint8_t*>(c.file.data()), c.file.size()}, read))
            << c.what;
        EXPECT_EQ(read.colors, c.pixels) << c.what;
    }
}

TEST_F(AssetsTest, APictureThatWouldFillAPhoneIsRefused) {
    Picture::Bytes read;
    // One row more than 16384 by 2048. The encoder still writes it, so the refusal has to come
    // from Decode.
    EXPECT_FALSE(Picture::Decode(Picture::EncodeJpeg(16384, 2049, std::vector<Color32>(16384 * 2049), 1), read));
}

TEST_F(AssetsTest, MeshesKeepListsAndBounds) {
    Mesh* mesh = Create<Mesh>();
    mesh->SetVertices(std::vector<Vector3>{{1, 0, 0}, {3, 4, 0}, {3, 0, -2}});
    mesh->SetTriangles(std::vector{0, 1, 2});
    // The bounds follow from the vertices without a separate call.
    EXPECT_EQ(mesh->bounds.Min(), (Vector3{1, 0, -2}));
    EXPECT_EQ(mesh->bounds.Max(), (Vector3{3, 4, 0}));
    std::vector<Vector4> wide{{1, 2, 3, 4}, {5, 6, 7, 8}, {}};
    mesh->SetUV(1, wide);
    EXPECT_EQ(mesh->UV4(1), wide);
    // The channel keeps four numbers per vertex, and UV() gives the first two of them.
    EXPECT_EQ(mesh->UV(1)[1], (Vector2{5, 6}));
    EXPECT_THROW(mesh->UV(4), ArgumentError);
    Mesh* copy = mesh->Copy();
    // The copy owns its lists, so clearing the original leaves its triangles in place.
    mesh->Clear();
    EXPECT_EQ(mesh->VertexCount(), 0);
    EXPECT_EQ(copy->Triangles().size(), 3u);
}

TEST_F(AssetsTest, PrimitivesFaceOutwards) {
    struct {
        Primitive kind;
        const char* name;
        std::size_t vertices, indices;
        Vector3 extents;
    } cases[] = {
        {Primitive::Cube, "Cube", 24, 36, {0.5f, 0.5f, 0.5f}},
        {Primitive::Sphere, "Sphere", 515, 2304, {0.5f, 0.5f, 0.5f}},
        {Primitive::Capsule, "Capsule", 550, 2496, {0.5f, 1, 0.5f}},
        {Primitive::Cylinder, "Cylinder", 88, 240, {0.5f, 1, 0.5f}},
        {Primitive::Plane, "Plane", 121, 600, {5, 0, 5}},
        {Primitive::Quad, "Quad", 4, 6, {0.5f, 0.5f, 0}},
    };
    for (const auto& c : cases) {
        Mesh* mesh = SharedPrimitive(c.kind);
        EXPECT_EQ(mesh, SharedPrimitive(c.kind));
        EXPECT_EQ(mesh->name, c.name);
        EXPECT_EQ(mesh->Vertices().size(), c.vertices) << c.name;
        EXPECT_EQ(mesh->UV().size(), c.vertices);
        ASSERT_EQ(mesh->Triangles().size(), c.indices) << c.name;
        // The small tolerance is for the round shapes, whose corners needn't meet the box exactly.
        EXPECT_LT(Distance(mesh->bounds.extents, c.extents), 0.002f) << c.name;
        int wrong = 0;
        for (std::size_t i = 0; i < c.indices; i += 3) {
            auto corner = [&](std::size_t n) { return static_cast<std::size_t>(mesh->Triangles()[i + n]); };
            const std::vector<Vector3>& at = mesh->Vertices();
            Vector3 front = Cross(at.at(corner(1)) - at.at(corner(0)), at.at(corner(2)) - at.at(corner(0)));
            // The cross product points to the side from which the triangle is seen, and the normal
            // of each corner must point the same way. A triangle without area gives zero and
            // counts as wrong too.
            for (std::size_t n = 0; n < 3; ++n) wrong += Dot(front, mesh->Normals()[corner(n)]) <= 0;
        }
        EXPECT_EQ(wrong, 0) << c.name;
    }
    DestroyImmediate(SharedPrimitive(Primitive::Cube));
    // Destroying the shared mesh must not leave a dead pointer behind: the next request builds it
    // again.
    EXPECT_EQ(SharedPrimitive(Primitive::Cube)->VertexCount(), 24);
}

TEST_F(AssetsTest, TemporaryTexturesAreUsedAgain) {
    Handle<RenderTexture> first = RenderTexture::GetTemporary(32, 16);
    // The first texture is still in use, so it can't be given out a second time.
    EXPECT_NE(RenderTexture::GetTemporary(32, 16), first.Get());
    RenderTexture::ReleaseTemporary(first.Get());
    // The released texture has the right size but was made without this depth, so it isn't a
    // match. The next request, equal to the first, gets it back.
    EXPECT_NE(RenderTexture::GetTemporary(32, 16, 24), first.Get());
    EXPECT_EQ(RenderTexture::GetTemporary(32, 16), first.Get());
    RenderTexture::ReleaseTemporary(first.Get());
    // A released texture that nobody asks for is destroyed after a number of trims, and twenty are
    // enough for that.
    for (int frame = 0; frame < 20; ++frame) RenderTexture::TrimPool();
    EXPECT_FALSE(first);
    EXPECT_FALSE(Create<RenderTexture>(8, 8)->Create());  // there is no window
}

}  // namespace
}  // namespace engine
