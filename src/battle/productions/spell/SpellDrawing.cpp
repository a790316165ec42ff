/*
 * Lets the player draw a spell with the finger and judges the result. Initialize creates an empty
 * texture as large as the image and a row of ink, and opens the drawing. Pointer events then
 * become dabs along the way of the finger, and SetColor both paints a dab and reports its position
 * to the SpellData. Lifting the finger finishes the drawing, and later events are ignored.
 * IsComplete gives the verdict.
 */
#include "battle/productions/spell/SpellDrawing.hpp"

#include "battle/rules/BattleWorld.hpp"
#include "engine/draw/Texture.hpp"
#include "engine/ui/Canvas.hpp"
#include "records/master/skill.hpp"

#include <algorithm>
#include <cmath>

namespace App
{

HOVRA_COMPONENT(SpellDrawing)

void SpellDrawing::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_textureImage));
    fields.BindOptional(NAMED(_drawColor, _size, _playLoopSe));
}

void SpellDrawing::Initialize(Ref<const MstSkillSpellElementRecord> spellElementRecord, Handle<SpellData> spellData)
{
    _spellElementRecord = std::move(spellElementRecord);
    _spellData = spellData;
    const Rect area = _textureImage->GetRect()->GetRect();
    const int width = int(area.Width), height = int(area.Height);
    // Four bytes per pixel, all zero, so the drawing starts fully transparent.
    _texture = std::make_shared<Texture>(width, height, std::vector<uint8_t>(size_t(width) * size_t(height) * 4));
    const Vector2 size{float(width), float(height)};
    _textureImage->SetPicture(
        std::make_shared<Picture>(Picture{.Pixels = {_texture, {0, 0, size.X, size.Y}}, .Size = size}));

    // One row of _size pixels, with the colour already multiplied by its alpha: red at half
    // opacity becomes 128, 0, 0, 128. A dab is never wider than _size, so SetColor can copy any of
    // its rows from here.
    for (int i = 0; i < _size; ++i)
        for (const float share :
            {_drawColor.R * _drawColor.A, _drawColor.G * _drawColor.A, _drawColor.B * _drawColor.A, _drawColor.A})
            _ink.push_back(uint8_t(std::lround(share * 255)));
    _state = State::Draw;
}

Vector2 SpellDrawing::GetLocalPosition(Vector2 screenPosition) const
{
    const Rect area = _textureImage->GetRect()->GetRect();
    // Subtracting the corner of the rectangle puts 0, 0 at the lower left, as the points of
    // SpellData expect.
    return Canvas::ToLocal(_textureImage->GetSceneObject(), screenPosition) - Vector2{area.X, area.Y};
}

void SpellDrawing::CheckStartAction()
{
    // Both touching and dragging come through here, but only the first of them reports the start.
    if (!std::exchange(_isDrawing, true))
        OnStartAction();
}

void SpellDrawing::OnPointerDown(PointerEvent& event)
{
    if (_state != State::Draw)
        return;
    CheckStartAction();
    _finger = event.Finger;
    _prePos = GetLocalPosition(event.Position);
    SetColor(_prePos);
}

void SpellDrawing::OnDrag(PointerEvent& event)
{
    if (_state != State::Draw)
        return;
    CheckStartAction();
    const Vector2 position = GetLocalPosition(event.Position);
    // When another finger takes over, the way is zero. Nothing is painted then, and no line joins
    // the two fingers; the new one goes on from its own position.
    const Vector2 way = std::exchange(_finger, event.Finger) == event.Finger ? _prePos - position : Vector2();
    // Dabs are set one pixel apart, from the new position back towards the old one. A way of 5
    // pixels gives dabs at 0, 1, 2, 3 and 4 pixels from the new end. With no steps the loop is
    // skipped, and so is the division by a length of zero.
    const int steps = int(way.Length());
    for (int step = 0; step < steps; ++step)
        SetColor(position + way * (float(step) / way.Length()));
    _prePos = position;
}

void SpellDrawing::OnPointerUp(PointerEvent&)
{
    if (_state == State::Draw)
        _state = State::Finish;
}

void SpellDrawing::SetColor(Vector2 position)
{
    const int radius = _size / 2, width = _texture->Width(), height = _texture->Height();
    const int left = int(position.X - float(radius)), bottom = int(position.Y - float(radius));
    // Rows outside the texture are cut off here and columns below, so a dab may lie partly over
    // the edge.
    for (int y = std::max(bottom, 0); y < std::min(bottom + _size, height); ++y)
    {
        const auto isInside = [&](int x)
        {
            const Vector2 way = position - Vector2{float(x), float(y)};
            return way.X * way.X + way.Y * way.Y < float(radius * radius);
        };
        int from = std::max(left, 0), to = std::min(left + _size, width);
        // A row of a circle is one unbroken run, so closing in from both ends finds it, and a
        // single write can fill it.
        while (from < to && !isInside(from))
            ++from;
        while (from < to && !isInside(to - 1))
            --to;
        if (from < to)
            _texture->Write(from, height - 1 - y, to - from, 1, _ink.data()); // its rows lie from the top
    }
    // Checked at each dab and not just at each event, so that a fast stroke can't jump over a
    // point.
    if (_spellData)
        _spellData->Check(position);
    if (_playLoopSe)
        _playLoopSe->Play();
}

// Whoever never touches it still has the chance that the row gives; so has a drawing that isn't there.
bool SpellDrawing::IsComplete() const
{
    constexpr int32_t Whole = 10'000;
    if (_isDrawing && _spellData)
        return _spellData->IsComplete();
    // The rate counts in ten-thousandths: 2500 succeeds about one time in four. The number is
    // drawn anew at each call, so the answer should be asked for once and kept.
    return BattleWorld::Current()->GetRandomRange(0, Whole) < _spellElementRecord->AutoCompleteRate;
}

} // namespace App
