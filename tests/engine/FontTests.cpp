#include "engine/draw/Font.hpp"
#include "engine/Platform.hpp"

#include <gtest/gtest.h>

using namespace Engine;

TEST(Font, KeepsNoGlyphForEver)
{
    Font& font = Font::Instance();
    font.Load(Folders::BuiltIn() + "/font/ipaexg.ttf");
    const Spot first = font.Get(U'A', 10, 0).Picture;
    const long before = first.Page.use_count();
    for (float size = 10; size < 60; size += 0.25f) // a text that is pulled larger
        for (char32_t letter = U'!'; letter <= U'~'; ++letter)
            font.Get(letter, size, 0);
    EXPECT_LE(first.Page.use_count(), before) << "its page goes when nothing else lies there";
}
