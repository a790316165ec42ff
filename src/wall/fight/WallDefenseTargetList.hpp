#pragma once
#include "engine/ClipPlayer.hpp"
#include "ui/lists/RollSelector.hpp"
#include "wall/fight/WallDefenseSelectedTarget.hpp"

namespace App
{

// Everybody who has come over the wall, as a roll of cards, and all about the one in the middle:
// wall/WallDefenseTargetList.json
class WallDefenseTargetList final : public QelComponent
{
public:
    using Targets = List<Ref<WallDefenseTargetData>>;

    Callback<void(int64_t dataId)> OnTapAction, OnTapReloadAction; // fight it; ask the server how it is
    Callback<void(int64_t dataId)> OnSelectAction, OnDeselectAction; // it came to the middle, and left it
    Callback<void()> OnTapReloadAllAction;
    Callback<void(int64_t userId, int64_t styleId)> OnTapFriendAction;

    void Initialize();
    void Reset() { _selectedTarget->Initialize(nullptr); }
    void UpdateList(const Targets& targets); // those who have gone home are left out
    void UpdateReloadedTargetData(const Ref<WallDefenseTargetData>& target);

    void In() { Play("Default", "Default"); }
    void Forward() { Play("Out", "Move"); } // the foe is chosen: it alone stays in sight
    void Back() { Play("Default", "Back"); }
    void Out() { Play("Out", "Out"); }

private:
    void Bind(SceneFields& fields) override;
    void EachFrame() override;
    void Play(const char* listClip, const char* clip);
    void ShowCard(int index, SceneObject* card);
    void OnSelectItem(int64_t dataId);

    Handle<WallDefenseSelectedTarget> _selectedTarget;
    Handle<ClipPlayer> _animation, _listAnimation; // "Default", "Move", "Back", "Out"; "Default", "Out"
    Handle<RollSelector> _rollSelector;
    Handle<SceneObject> _empty;
    Handle<AppButton> _reloadAllButton;

    Targets _datas;
};

} // namespace App
