#pragma once
#include "engine/ui/Label.hpp"
#include "kit/icons/CharacterIcon.hpp"

namespace App
{

// What belongs to one person or one style: a face with a number.
class CountedFaceIcon : public QelComponent
{
public:
    void SetBase(bool onOff);
    void SetNum(bool dispNum, int64_t num);

protected:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_base, _charaIcon, _baseNum, _baseNumText)); }

    Handle<CharacterIcon> _charaIcon;

private:
    Handle<SceneObject> _base, _baseNum;
    Handle<Label> _baseNumText;
};

} // namespace App
