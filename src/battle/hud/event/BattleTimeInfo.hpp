#pragma once
#include "core/QelComponent.hpp"
#include "engine/ClipPlayer.hpp"
#include "engine/ui/Label.hpp"

namespace App
{

// How much time is left to a fight. An escape has a clock of its own.
class BattleTimeInfo final : public QelComponent
{
public:
    static std::string GetText(float seconds); // 75'00"000

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_clipPlayer, _timeText)); }
    void WhenCreated() override;
    void EachFrame() override;
    void Initialize();

    Handle<ClipPlayer> _clipPlayer;
    Handle<Label> _timeText;
    bool _isShown = false;
};

} // namespace App
