/*
 * Follows pictures from their names to pixels: lookup of drawings and the symbols inside them,
 * refusal of what is no picture, the content check, textures, materials and the cache of rendered
 * images. The fixture writes a sheet with a symbol and a drawing that places it. The tests then
 * compare hues, the identity of the returned objects or the number of renderings made.
 */
#include "engine/graphics/image_cache.h"
#include "engine/graphics/mesh_renderer.h"
#include "engine/graphics/rasterizer.h"
#include "engine/graphics/sprite_renderer.h"
#include "engine/scene/template.h"
#include "support/graphics_fixture.h"

namespace engine {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::UnorderedElementsAre;

class PictureTest : public GraphicsFixture {
 protected:
  // Both files call their gradient paint but colour it differently, so a mixed-up id shows as a
  // wrong hue.
  PictureTest() {
    folder.Write("art/sheet.svg", R"svg(<svg>
        <linearGradient id="paint"><stop stop-color="var(--tone, #f00)"/></linearGradient>
        <symbol id="tile" viewBox="0 0 10 20" data-slice="1 2 3 4"><rect width="10" height="20" fill="url(#paint)"/></symbol>
        </svg>)svg");
    folder.Write("art/room/pair.svg", R"svg(<svg viewBox="0 0 40 20">
        <linearGradient id="paint"><stop stop-color="#fff"/></linearGradient>
        <filter id="f"><feDropShadow dx="0" dy="0" stdDeviation="0.1"/></filter>
        <use href="sheet/tile"/><use href="sheet/tile?tone=#00f" x="10"/>
        <rect x="20" width="10" height="20" fill="url(#paint)" filter="url(#f)"/></svg>)svg");
  }
};

TEST_F(PictureTest, SymbolsOfASheetArePicturesThatTakeColours) {
  const PicturePtr tile = Picture::Find("sheet/tile");
  ASSERT_TRUE(tile);
  EXPECT_EQ(tile, Picture::Find("sheet/tile"));
  EXPECT_EQ(tile->Size(), Vec2(10, 20));
  EXPECT_EQ(tile->border, Vec4(1, 2, 3, 4));
  // The last pixel is painted although 300 by 50 has other proportions than the 10 by 20 tile, so
  // the picture is stretched to the whole bitmap.
  EXPECT_EQ(HueAt(tile->Rasterize(300, 50), 299, 49), "#f00");
  EXPECT_EQ(HueAt(Picture::Find("sheet/tile?other=1;tone=#0f0")->Rasterize(4, 4), 2, 2), "#0f0");
}

TEST_F(PictureTest, DrawingsPlacedInAnotherKeepTheirOwnIdsAndColours) {
  const Bitmap pair = Picture::Find("room/pair")->Rasterize(40, 20);
  EXPECT_THAT((std::array{HueAt(pair, 5, 10), HueAt(pair, 15, 10), HueAt(pair, 25, 10), HueAt(pair, 35, 10)}),
              ElementsAre("#f00", "#00f", "#fff", "clear"));
}

TEST_F(PictureTest, WhatIsNoPictureIsNone) {
  folder.Write("outside.svg", R"(<svg viewBox="0 0 1 1"/>)");
  folder.Write("art/cut.png", "\x89PNG\r\n");
  // Among these are a sheet without a view box of its own, a gradient that is no symbol and a PNG
  // that ends after its first bytes.
  for (const char* name : {"", "sheet", "sheet/none", "sheet/paint", "cut", "emoji:", "../../outside", "?"}) {
    EXPECT_FALSE(Picture::Find(name)) << name;
  }
  EXPECT_FALSE(Picture::FromBytes("<html>404</html>"));
  EXPECT_FALSE(Picture::FromFile(folder.Path() + "/none.png"));
}

TEST_F(PictureTest, ADownloadIsAPngOrJpegOfLimitedSize) {
  ASSERT_TRUE(rasterizer::WritePng(Bitmap(4, 1), folder.Path() + "/small.png"));
  EXPECT_TRUE(Picture::FromBytes(Slot<Content>().Read("small.png").value()));

  ASSERT_TRUE(rasterizer::WritePng(Bitmap(5000, 1), folder.Path() + "/wide.png"));
  // The length is given because the bytes contain zeros, at which a plain C string would end.
  const std::string vast("\xff\xd8\xff\xe0\0\2\xff\xc0\0\x0b\x08\xfd\xe8\xfd\xe8\1\1\x11\0", 19);
  for (const std::string& bytes : {Slot<Content>().Read("wide.png").value(), vast}) {
    EXPECT_FALSE(Picture::FromBytes(bytes));
    EXPECT_THAT(std::exchange(log, {}), ElementsAre(HasSubstr("is refused")));
  }
  const std::string drawing = R"(<svg width="40" height="40"><rect width="9" height="9"/></svg>)";
  const std::string disguise("\xff\xd8\xff\xc0\0\x0b\x08\0\1\0\1\1\1\x11\0", 15);
  for (const std::string& bytes : {drawing, disguise + drawing}) EXPECT_FALSE(Picture::FromBytes(bytes));
}

TEST_F(PictureTest, TheContentCheckNamesFaultyArt) {
  folder.Write("art/broken.svg", "<svg>\n<g>\n</svg>");
  folder.Write("art/lost.svg", R"(<svg viewBox="0 0 1 1"><use href="sheet/none"/></svg>)");
  folder.Write("art/loop.svg", R"(<svg viewBox="0 0 1 1"><use href="loop"/></svg>)");
  folder.Write("art/cast.svg", R"svg(<svg viewBox="0 0 1 1"><g id="Ann"/><use href="#var(--who,Ann)"/></svg>)svg");
  folder.Write("art/poster.svg", R"(<svg viewBox="0 0 1 1"><use href="cast?who=Nobody"/></svg>)");
  EXPECT_THAT(Slot<ContentCheck>().Run(),
              UnorderedElementsAre(HasSubstr("art/broken.svg:3"), HasSubstr("\"sheet/none\", which does not exist"),
                                   HasSubstr("uses itself"), HasSubstr("art/poster: chooses the part \"Nobody\"")));
}

TEST_F(PictureTest, TexturesCountRowsFromTheBottomAndSurviveAFile) {
  Texture texture(2, 2);
  texture.SetPixel(1, 0, {1, 0, 0, 1});
  // Writing outside is ignored: moved to the nearest pixel this would have replaced the red at (1,
  // 0). Reading outside does take the nearest pixel, so (9, -9) below gives (1, 0).
  texture.SetPixel(2, -1, {0, 1, 0, 1});
  EXPECT_EQ(texture.GetPixels()[1], (Color{1, 0, 0, 1}));
  EXPECT_EQ(HueAt(texture.Rasterize(2, 2), 1, 0), "#f00");

  ASSERT_TRUE(rasterizer::WritePng(texture.Rasterize(2, 2), folder.Path() + "/art/saved.png"));
  const TexturePtr copy = Texture::CopyOf(*Picture::Load("saved"));
  EXPECT_EQ(copy->name, "saved");
  EXPECT_EQ(copy->GetPixel(9, -9), (Color{1, 0, 0, 1}));
  EXPECT_EQ(copy->GetPixel(0, 1).a, 0);
}

TEST_F(PictureTest, WhatASceneNamesInVainShowsNothingAndCanBeUsed) {
  // An unknown name yields a usable mesh or material and one log message, so code that changes
  // them finds something to work on.
  Load(R"(<Mesh name="a" mesh="none" materials="none lit"/>)");
  const auto a = Named<MeshRenderer>("a");
  ASSERT_TRUE(a->GetMaterial());
  EXPECT_EQ(HueAt(a->SharedMaterial()->mainTexture->Rasterize(1, 1), 0, 0), "clear");
  EXPECT_TRUE(a->GetComponent<MeshFilter>()->GetMesh());
  EXPECT_THAT(std::exchange(log, {}), ElementsAre(HasSubstr("no mesh"), HasSubstr("no material")));
}

TEST_F(PictureTest, MaterialsAreSharedUntilARendererAsksForItsOwn) {
  Load(R"(<Mesh name="a" mesh="quad 1 1" materials="sheet/tile lit tile=2,3 | #00ff00 additive"/>
          <Mesh name="b" mesh="quad 1 1" materials="sheet/tile lit tile=2,3"/>)");
  const auto a = Named<MeshRenderer>("a"), b = Named<MeshRenderer>("b");
  EXPECT_EQ(a->SharedMaterial(), b->SharedMaterial());
  EXPECT_EQ(a->SharedMaterial()->mainTextureScale, Vec2(2, 3));
  EXPECT_EQ(a->SharedMaterial(1)->blend, BlendMode::Additive);
  // The first GetMaterial gives this renderer its own material, which SharedMaterial then returns
  // too; b keeps the one both had.
  a->GetMaterial()->mainTexture = nullptr;
  EXPECT_EQ(a->GetMaterial(), a->SharedMaterial());
  EXPECT_FALSE(a->GetMaterial()->mainTexture);
  EXPECT_TRUE(b->SharedMaterial()->mainTexture);
  EXPECT_FALSE(a->GetMaterial(2));
  EXPECT_FALSE(Material::Find("sheet/tile glowing"));
}

TEST_F(PictureTest, AClonedSpriteSharesAPaintedTextureThoughItHasAnothersName) {
  Load(R"(<Sprite name="a" sprite="sheet/tile"/>)");
  const auto original = Named<SpriteRenderer>("a");
  EXPECT_EQ(Instantiate<SpriteRenderer>(original)->sprite, original->sprite);
  // The copy keeps the name of its source, so a clone that looked its sprite up by name would lose
  // the painted one.
  original->sprite = Texture::CopyOf(*original->sprite);
  EXPECT_EQ(Instantiate<SpriteRenderer>(original)->sprite, original->sprite);
}

TEST(ImageCacheTest, AZoomBorrowsNearbySizesAndEndsSharp) {
  ImageCache cache;
  int made = 0;
  auto widthInNextFrame = [&](int size, std::uint32_t revision = 0) {
    cache.EndFrame();
    return cache.Get(1, revision, size, size, [&](int width, int height) { return ++made, Bitmap(width, height); })
        ->width;
  };
  // An image may be stretched to less than one and a half times its size: the one of 100 can serve
  // only while size * 2 / 3 stays below 100, so at 150 at the latest a second one is needed.
  for (int size = 100; size <= 180; ++size) EXPECT_GT(widthInNextFrame(size), size * 2 / 3);
  EXPECT_EQ(made, 2);
  // Once the size holds still, the exact image is made, which is the third.
  for (int frame = 0; frame < 30; ++frame) widthInNextFrame(180);
  EXPECT_EQ(widthInNextFrame(180), 180);
  EXPECT_EQ(made, 3);
  widthInNextFrame(180, 1);
  EXPECT_EQ(made, 4);
  for (int frame = 0; frame < 1000; ++frame) cache.EndFrame();
  widthInNextFrame(180, 1);
  EXPECT_EQ(made, 5);
}

TEST(ImageCacheTest, LargeImagesOutOfSightGiveWayAndSmallOnesStay) {
  ImageCache cache;
  // Weak pointers do not keep an image alive, so they tell which ones the cache dropped: the two
  // oldest large ones, though the small one is older still.
  std::vector<std::weak_ptr<CachedImage>> images;
  for (const int side : {64, 1600, 1601, 1602, 1603}) {
    images.push_back(cache.Get(side, 0, side, side, [](int width, int height) { return Bitmap(width, height); }));
    cache.EndFrame();
  }
  std::vector<bool> kept;
  for (const auto& image : images) kept.push_back(!image.expired());
  EXPECT_EQ(kept, (std::vector{true, false, false, true, true}));
}

}  // namespace
}  // namespace engine
