/*
 * Writes one word into up to three labels and ties it to the page with a mark and a line.
 * PlaceMark has to run before DrawLine, which measures from where the mark then stands, and both
 * do nothing when a part they need is not bound.
 */
#include "book/words/WordLook.hpp"

#include "ui/UIUtil.hpp"

#include <cmath>

namespace App
{

namespace
{

// Adds up local positions from the object up to the page, leaving out the page's own; rotation and
// scale on the way are not counted.
Vector3 GetPlaceOn(const SceneObject* page, const SceneObject* object)
{
    Vector3 place;
    for (; object && object != page; object = object->Parent())
        place = place + object->GetTransform()->LocalPosition();
    return place;
}

} // namespace

void WordLook::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(Root, Animation));
    fields.BindOptional(NAMED(SquareHead, Line, WordText, WordDofText, WordEffectText));
}

void WordLook::Write(const std::string& word) const
{
    for (const auto& label : {WordText, WordDofText, WordEffectText})
    {
        if (!label)
            continue;
        label->SetEnabled(!word.empty());
        UIUtil::SetText(label, Text(word));
    }
}

void WordLook::PlaceMark() const
{
    if (!SquareHead || !WordText)
        return;
    // The text counts as centred on its position. At X 0, with a line of 120 in a rect of 200 and
    // a mark 20 wide, half is 60 and the mark goes to -80; a line of 260 is capped at 200 and
    // gives -120.
    const float half = std::min(WordText->SizeInOneLine().X, WordText->GetRect()->GetRect().Width) / 2;
    const float x = WordText->GetTransform()->LocalPosition().X - half - SquareHead->GetRect()->Size.X;
    SquareHead->GetTransform()->SetLocalPosition({x, 0, 0});
}

void WordLook::DrawLine(const SceneObject* page) const
{
    if (!SquareHead || !Line)
        return;
    constexpr float DegreesPerRadian = 57.29578f;
    // The line runs from the mark back to the page's origin, hence the minus signs: a mark at (30,
    // 40) gets a width of 50 and an angle of about -127 degrees.
    const Vector3 place = GetPlaceOn(page, SquareHead);
    Line->GetRect()->SetWidth(std::hypot(place.X, place.Y));
    Line->GetTransform()->SetLocalEulerAngles({0, 0, std::atan2(-place.Y, -place.X) * DegreesPerRadian});
}

void WordLook::ShowMark(bool isShown) const { UIUtil::SetDisplay(SquareHead, isShown); }

} // namespace App
