#pragma once
#include "engine/ClipPlayer.hpp"
#include "kit/events/EscapeRankIcon.hpp"
#include "kit/icons/ItemModelIcon.hpp"
#include "ui/AppButton.hpp"

namespace App
{

// A grade that was never reached before, and what comes with it. It waits for OK; any number of times.
class EscapeResultGrade final : public QelComponent
{
public:
    Routine Play(int64_t eventId, int64_t dungeonId, MstEscapeClearRankTypeEnum rank);

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;

    Handle<SceneObject> _root;
    Handle<ClipPlayer> _anim; // "Default", "Loop", "Out"
    Handle<AppButton> _btnOk;
    Handle<EscapeRankIcon> _rankIcon;
    std::vector<Handle<ItemModelIcon>> _itemModelIcons;
    bool _close = false;
};

} // namespace App
