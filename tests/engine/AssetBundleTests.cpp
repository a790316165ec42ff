/*
 * Packs a small bundle in memory and checks what it gives out while mounted, after it is unmounted
 * and when its bytes are damaged. Mounting also makes its templates available to the general
 * lookup, and unmounting takes them away again, while objects already loaded live on with their
 * holders.
 */
#include "base/Json.hpp"
#include "engine/assets/AssetBundle.hpp"
#include "engine/assets/BuiltInAssets.hpp"
#include "engine/Clip.hpp"
#include "engine/draw/Pictures.hpp"
#include "engine/Template.hpp"
#include "tests/Main.hpp"

#include <thread>

using namespace Engine;

namespace
{

// An asset lists the files it consists of, and Load returns their objects in that order. The part
// after # picks one clip from a file.
std::string Packed()
{
    return PackBundle(
        {.Files = {{"templates/crew/Cup.json", R"({"name": "Cup", "size": [3, 4]})"},
             {"templates/crew/Saucer.json", R"({"name": "Saucer", "children": [{"use": "crew/Cup"}]})"},
             {"pictures/pictures.json", R"({"crew/cup": {"size": [7, 8]}})"},
             {"pictures/crew/cup.png", EncodePng({1, 1, {255, 0, 0, 255}})}, {"story/1.txt", "Tea?"},
             {"clips/cup.json", R"({"Tip": {"length": 2, "events": [[1, "Spill", 3, {"Tea": [0.5, 3e9]}]]}})"}},
            .Assets = {{"prefab/saucer", {"templates/crew/Saucer.json"}}, {"motion/tip", {"clips/cup.json#Tip"}},
                {"sprite/cup", {"pictures/crew/cup.png", "story/1.txt"}}}});
}

} // namespace

TEST(AssetBundle, GivesItsObjectsWhileItIsMounted)
{
    EXPECT_TRUE(LoadBuiltIn("crew/Cup").empty());
    auto bundle = AssetBundle::Open(Packed());
    ASSERT_TRUE(bundle);
    EXPECT_FALSE(bundle->HasScene());
    bundle->Mount();

    const auto saucer = bundle->Load("prefab/saucer");
    ASSERT_EQ(saucer.size(), 1U);
    EXPECT_EQ(saucer[0].Name(), "Saucer");
    EXPECT_FALSE(saucer[0].As<Picture>());
    // Saucer's child only says which template it uses, so its size shows that Cup was filled in.
    EXPECT_EQ(saucer[0].As<Template>()->Root()->Find("children")->Items()[0].Find("size")->Items().size(), 2U);
    EXPECT_EQ(LoadBuiltIn("crew/Cup").size(), 1U); // found like any other template

    auto request = AssetBundle::LoadAsync(bundle, "sprite/cup");
    while (!request.IsDone())
        std::this_thread::yield();
    const auto cup = request.Take();
    ASSERT_EQ(cup.size(), 2U);
    const auto picture = cup[0].As<Picture>();
    // The size comes from pictures.json, as the image itself is 1 by 1.
    EXPECT_EQ(picture->Size.X, 7);
    EXPECT_EQ(*cup[1].As<std::string>(), "Tea?");

    const auto tip = bundle->Load("motion/tip");
    ASSERT_EQ(tip.size(), 1U);
    EXPECT_EQ(tip[0].Name(), "Tip");
    EXPECT_EQ(tip[0].As<Clip>()->Length(), 2);
    // The text is written anew: spaces go, and 3e9 is spelled out beyond the range of 32 bits.
    EXPECT_EQ(tip[0].As<Clip>()->Events()[0].Text, R"({"Tea":[0.5,3000000000]})");

    bundle->Unmount();
    EXPECT_TRUE(LoadBuiltIn("crew/Cup").empty());
    EXPECT_FALSE(Pictures::Exists("crew/cup"));
    EXPECT_EQ(picture->Size.Y, 8); // who holds it keeps it
}

TEST(AssetBundle, DamagedBytesAreNoBundle)
{
    const std::string whole = Packed();
    // Cuts the bundle at every seventh length, from nothing at all to just short of whole.
    for (size_t length = 0; length < whole.size(); length += 7)
        EXPECT_FALSE(AssetBundle::Open(whole.substr(0, length))) << length;
    // Well packed, but a path that leads out of the bundle is refused as well.
    EXPECT_FALSE(AssetBundle::Open(PackBundle({.Files = {{"../elsewhere", ""}}, .Assets = {}})));
}
