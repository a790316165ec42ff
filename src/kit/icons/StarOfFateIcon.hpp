#pragma once
#include "engine/ui/Label.hpp"
#include "kit/icons/CharacterIcon.hpp"

namespace App
{

// What breaks the rarity of one style: its face with a number.
class StarOfFateIcon final : public QelComponent
{
public:
    void Initialize(const Handle<SceneObject>& parent, int64_t styleId); // nothing for a missing style
    void SetBase(bool onOff);
    void SetNum(bool dispNum, int64_t num);

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_base, _charaIcon, _baseNum, _baseNumText)); }

    Handle<SceneObject> _base, _baseNum;
    Handle<CharacterIcon> _charaIcon;
    Handle<Label> _baseNumText;
};

} // namespace App
