#pragma once
#include "drama/portrait/PortraitSlot.hpp"
#include "hub/event/WallDefenseTargetData.hpp"
#include "ui/layout/ActivateChildrenAlternately.hpp"
#include "wall/fight/WallDefenseTargetInfoItem.hpp"
#include "wall/fight/WallDefenseTargetRemainTime.hpp"

namespace App
{

// All about the foe in the middle of the list, and what can be done about it. Whoever asks for help with it stands
// beside.
class WallDefenseSelectedTarget final : public QelComponent
{
public:
    Callback<void(int64_t dataId)> OnTapAction, OnTapReloadAction; // fight it; ask the server how it is
    Callback<void(int64_t userId, int64_t styleId)> OnTapFriendAction;

    void Initialize(const Ref<WallDefenseTargetData>& target); // none: there are no foes
    const Ref<WallDefenseTargetData>& GetData() const { return _data; }
    void Refresh(const WallDefenseTargetData& target); // what changes while others fight it

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void EachFrame() override;

    void ShowRequest(const WallDefenseTargetData& target);
    void ShowWeaknesses(const WallDefenseTargetData& target);
    Routine ShowPortrait(int64_t styleId);

    Handle<AppButton> _fightButton, _reloadButton, _friendButton;
    Handle<SceneObject> _enemyRoot;
    Handle<WallDefenseTargetInfoItem> _targetInfoItem;
    Handle<WallDefenseTargetRemainTime> _remainTime;
    Handle<Label> _chainText, _attackedUserCountText;
    Handle<ActivateChildrenAlternately> _weaknesses; // one at a time
    Ref<const Template> _attributionIcon, _weaponTypeIcon;

    Handle<SceneObject> _requestRoot, _requestPortraitRoot, _friendMark;
    Handle<Label> _ownerText;
    Handle<CharacterIcon> _characterIcon;

    Ref<WallDefenseTargetData> _data;
    PortraitSlot _portrait;
    int64_t _portraitStyle = 0;
    Coroutine _portraitTask;
};

} // namespace App
