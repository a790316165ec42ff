#pragma once
#include "core/QelComponent.hpp"
#include "engine/ui/Label.hpp"

#include <vector>

namespace App
{

class PlayerStyleStatusParam;

struct RisenValue
{
    Text Name;
    int64_t Before = 0, After = 0;
};
std::vector<RisenValue> GetRisenValues(const PlayerStyleStatusParam& before, const PlayerStyleStatusParam& after);

// A value that has risen: kit/LevelUpParam.json
class CommonLevelUpParamListItem final : public QelComponent
{
public:
    void Initialize(const RisenValue& value); // without a change there is no "+"

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_textParam, _textBefore, _textAfter, _textDiff)); }

    Handle<Label> _textParam, _textBefore, _textAfter, _textDiff;
};

} // namespace App
