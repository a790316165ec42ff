#pragma once
#include "core/QelComponent.hpp"
#include "engine/ClipPlayer.hpp"
#include "engine/ui/Label.hpp"

namespace App
{

// More damage than ever, and what it is worth. It stays until whoever shows it takes it away.
class BattleInfoNewRecord final : public QelComponent
{
public:
    void SetAddPoint(int64_t points) const; // none aren't told

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_textAddPoint, _clipPlayer)); }
    void WhenCreated() override;

    Handle<Label> _textAddPoint;
    Handle<ClipPlayer> _clipPlayer;
};

} // namespace App
