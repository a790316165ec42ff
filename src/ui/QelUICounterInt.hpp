#pragma once
#include "core/App.hpp"
#include "engine/ui/Image.hpp"

#include <array>

namespace App
{

// An image whose picture is a sheet of figures, four rows of four: 0123, 4567, 89+-, then dot, comma, nothing and the
// zero for padding. It shows a number with them.
class QelUICounterBase : public Image
{
public:
    enum class Align // about the middle of the rectangle: Left begins there, Right ends there
    {
        Center,
        Left,
        Right
    };

    bool IsDispPlus = false, IsDispCamma = false;
    bool ZeroPadding = false, ZeroPaddingOtherUV = false; // the second takes the sheet's own zero for it
    bool IsEraseZeroSign = false; // no plus before a 0
    bool UseUpper = false, UpperUseIntegerSpacing = false; // the first figures look different

    int SpriteIndex() const { return _spriteIndex; }
    void SetSpriteIndex(int index);
    int SpriteCount() const { return int(_sprites.size()); }

protected:
    void Bind(SceneFields& fields) override;
    void WhenStarted() override { ResetSprite(); }
    void ResetSprite();

    Align _align = Align::Center;
    std::vector<std::string> _sprites; // sheets to choose from
    int _spriteIndex = 0;
    Vector2 _size{50, 50}, _signSize{50, 50}; // the second also of commas
    int _numDigits = 1; // with padding
    float _charSpacing = 0, _cammaYOffset = 0, _cammaSidePadding = 0;
    Handle<SceneObject> _leftObject, _rightObject; // kept at the ends of the number
    float _leftOffset = 0, _rightOffset = 0;
};

class QelUICounterInt final : public QelUICounterBase
{
public:
    int32_t Counter() const { return _counter; }
    void SetCounter(int32_t counter);
    void UpdatePosition(); // of the objects at the ends

    struct Figure
    {
        int Cell; // of the sheet
        Rect Area; // from the beginning of the number
    };
    std::vector<Figure> Figures(Vector2& size) const; // left to right, and the size of all

    void Paint(Painter& painter, const CanvasState& state) override;

private:
    void Bind(SceneFields& fields) override;
    void WhenStarted() override;
    std::string Text() const; // a padded zero is an "o"
    float Left(float width) const; // where a number of that width begins, from the middle

    int32_t _counter = 0;
    int _upperNumDigits = 1;
    Vector2 _upperScale{1, 1}; // the size of one of the first figures
    float _upperCharSpacing = 0, _upperYOffset = 0, _upperLowerSpace = 0;
};

} // namespace App

ENUM_MEMBERS(App::QelUICounterBase::Align, {"Center", 0}, {"Left", 1}, {"Right", 2});
