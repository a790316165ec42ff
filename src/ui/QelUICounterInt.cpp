#include "ui/QelUICounterInt.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(QelUICounterInt)

namespace
{

constexpr int MostDigits = 19; // however many the padding asks for
constexpr std::string_view Sheet = "0123456789+-., o";

} // namespace

void QelUICounterBase::Bind(SceneFields& fields)
{
    Image::Bind(fields);
    fields.BindOptional(NAMED(_align, _sprites, _spriteIndex, _size, _signSize, _numDigits, _charSpacing, _cammaYOffset,
        _cammaSidePadding, _leftObject, _rightObject, _leftOffset, _rightOffset));
    fields.BindOptional(NAMED(
        IsDispPlus, IsDispCamma, ZeroPadding, ZeroPaddingOtherUV, IsEraseZeroSign, UseUpper, UpperUseIntegerSpacing));
}

void QelUICounterBase::SetSpriteIndex(int index)
{
    if (_spriteIndex == index)
        return;
    _spriteIndex = index;
    ResetSprite();
}

void QelUICounterBase::ResetSprite()
{
    if (_spriteIndex >= 0 && _spriteIndex < SpriteCount())
        Picture = _sprites[size_t(_spriteIndex)];
}

void QelUICounterInt::Bind(SceneFields& fields)
{
    QelUICounterBase::Bind(fields);
    fields.BindOptional(
        NAMED(_counter, _upperNumDigits, _upperScale, _upperCharSpacing, _upperYOffset, _upperLowerSpace));
}

void QelUICounterInt::WhenStarted()
{
    QelUICounterBase::WhenStarted();
    UpdatePosition();
}

void QelUICounterInt::SetCounter(int32_t counter)
{
    if (_counter == counter)
        return;
    _counter = counter;
    UpdatePosition();
}

std::string QelUICounterInt::Text() const
{
    std::string digits = std::to_string(std::abs(int64_t(_counter)));
    const auto wanted = size_t(std::clamp(ZeroPadding ? _numDigits : 0, 0, MostDigits));
    if (digits.size() < wanted)
        digits.insert(0, wanted - digits.size(), ZeroPaddingOtherUV ? 'o' : '0');
    if (IsDispCamma)
        for (size_t left = digits.size(); left > 3; left -= 3)
            digits.insert(left - 3, 1, ',');
    if (_counter < 0)
        return "-" + digits;
    return IsDispPlus && (_counter > 0 || !IsEraseZeroSign) ? "+" + digits : digits;
}

std::vector<QelUICounterInt::Figure> QelUICounterInt::Figures(Vector2& size) const
{
    const std::string text = Text();
    const float lift = std::abs(_size.Y - _signSize.Y) / 2;
    const float signLift = _size.Y >= _signSize.Y ? lift : 0, digitLift = lift - signLift;
    std::vector<Figure> figures;
    float pen = 0;
    int digits = 0;
    bool isUpper = UseUpper;
    for (const char letter : text)
    {
        const auto cell = int(Sheet.find(letter));
        const bool isDigit = letter != '+' && letter != '-' && letter != ',';
        if (isDigit && isUpper && digits++ == _upperNumDigits)
        {
            isUpper = false;
            pen += _upperLowerSpace;
        }
        const float gap = isUpper && !UpperUseIntegerSpacing ? _upperCharSpacing : _charSpacing;
        if (!isDigit)
        {
            const float padding = letter == ',' ? _cammaSidePadding : 0, raise = letter == ',' ? _cammaYOffset : 0;
            figures.push_back({cell, {pen + padding, signLift + raise, _signSize.X, _signSize.Y}});
            pen += _signSize.X + gap + 2 * padding;
            continue;
        }
        const Vector2 own = isUpper ? _upperScale : _size;
        figures.push_back({cell, {pen, digitLift + (isUpper ? _upperYOffset : 0), own.X, own.Y}});
        pen += own.X + (&letter == &text.back() ? 0 : gap);
    }
    size = {pen, std::max({_size.Y, _signSize.Y, UseUpper ? _upperScale.Y : 0})};
    return figures;
}

float QelUICounterInt::Left(float width) const
{
    return _align == Align::Center ? -width / 2 : _align == Align::Left ? 0 : -width;
}

void QelUICounterInt::UpdatePosition()
{
    const auto place = [](SceneObject* object, float x)
    {
        if (RectTransform* rect = object ? object->GetRect() : nullptr)
            rect->AnchoredPosition.X = x;
    };
    const auto half = [](const SceneObject* object)
    { return object && object->GetRect() ? object->GetRect()->GetRect().Width / 2 : 0; };
    Vector2 size;
    Figures(size);
    const float left = Left(size.X);
    place(_rightObject, left + size.X + half(_rightObject) + _rightOffset);
    place(_leftObject, left - half(_leftObject) - _leftOffset);
}

void QelUICounterInt::Paint(Painter& painter, const CanvasState& state)
{
    const auto picture = GetPicture();
    if (!picture)
        return;
    Vector2 size;
    const std::vector<Figure> figures = Figures(size);
    const Vector2 middle = state.Area.Centre();
    const Vector2 start{middle.X + Left(size.X), middle.Y - size.Y / 2};
    const Colour tint = ShownTint() * StateTint * state.Tint * state.GroupTint;
    const Rect& sheet = picture->Pixels.Pixels;
    for (const Figure& figure : figures)
        painter.Quad(picture->Pixels,
            {sheet.X + sheet.Width * float(figure.Cell % 4) / 4, sheet.Y + sheet.Height * float(figure.Cell / 4) / 4,
                sheet.Width / 4, sheet.Height / 4},
            state.Place, {start.X + figure.Area.X, start.Y + figure.Area.Y, figure.Area.Width, figure.Area.Height},
            tint);
}

} // namespace App
