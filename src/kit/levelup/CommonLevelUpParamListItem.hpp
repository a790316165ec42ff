#pragma once
#include "core/QelComponent.hpp"
#include "engine/ui/Label.hpp"

namespace App
{

// A value that has risen: kit/LevelUpParam.json
class CommonLevelUpParamListItem final : public QelComponent
{
public:
    void Initialize(const Text& text, int64_t before, int64_t after); // without a change there is no "+"

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_textParam, _textBefore, _textAfter, _textDiff)); }

    Handle<Label> _textParam, _textBefore, _textAfter, _textDiff;
};

} // namespace App
