#pragma once
#include "engine/ui/Label.hpp"
#include "kit/icons/CharacterIcon.hpp"

namespace App
{

// Points for the panels of one character: a face with a number.
class PanelPointIcon final : public QelComponent
{
public:
    void InitializeByCharaId(const Handle<SceneObject>& parent, int64_t charaId);
    void InitializeByStyleId(const Handle<SceneObject>& parent, int64_t styleId); // nothing for a missing style
    void SetNum(bool dispNum, int64_t num);
    void SetBase(bool onOff);

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_base, _charaIcon, _baseNum, _baseNumText)); }

    Handle<SceneObject> _base, _baseNum;
    Handle<CharacterIcon> _charaIcon;
    Handle<Label> _baseNumText;
};

} // namespace App
