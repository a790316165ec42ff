#pragma once
#include "core/QelComponent.hpp"
#include "engine/ui/Label.hpp"
#include "records/user/dungeon_run.hpp"

namespace App
{

// How often the crew has got up again after a lost fight, and what that has cost. Hidden until it does.
class DungeonContinueInfo final : public QelComponent
{
public:
    void Setup(const DungeonExploringData* exploring);

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_objRoot, _textContinueNum, _textUseGemNum)); }

    Handle<SceneObject> _objRoot;
    Handle<Label> _textContinueNum, _textUseGemNum;
};

} // namespace App
