/*
 * Runs the roll of foes and keeps the large panel in step with the card in the middle. UpdateList
 * filters the targets and tells the roll how many there are; the roll asks ShowCard to fill each
 * card, and a card that is selected reports its id to OnSelectItem, which fills the panel. Taps on
 * the panel are handed on to the owner of the list.
 */
#include "wall/fight/WallDefenseTargetList.hpp"

#include "engine/ComponentClass.hpp"
#include "ui/UIUtil.hpp"
#include "wall/fight/WallDefenseTargetListItem.hpp"
#include "wall/WallDefenseSystem.hpp"

namespace App
{

HOVRA_COMPONENT(WallDefenseTargetList)

void WallDefenseTargetList::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_selectedTarget, _animation, _listAnimation, _rollSelector, _empty, _reloadAllButton));
}

void WallDefenseTargetList::Initialize()
{
    _animation->StopsWhenHidden = _listAnimation->StopsWhenHidden = false; // a cut-in may hide it while it opens
    UIUtil::AddListener(_reloadAllButton, {this, [this] { OnTapReloadAllAction(); }});
    // The lambdas read the list's own callbacks only when tapped, so the owner may set or change
    // them after Initialize.
    _selectedTarget->OnTapAction = {this, [this](int64_t dataId) { OnTapAction(dataId); }};
    _selectedTarget->OnTapReloadAction = {this, [this](int64_t dataId) { OnTapReloadAction(dataId); }};
    _selectedTarget->OnTapFriendAction = {
        this, [this](int64_t userId, int64_t styleId) { OnTapFriendAction(userId, styleId); }};
}

void WallDefenseTargetList::EachFrame()
{
    UIUtil::SetButtonInteractable(_reloadAllButton, WallDefenseSystem::Instance()->CanReloadWhole());
}

void WallDefenseTargetList::UpdateList(const Targets& targets)
{
    _datas.clear();
    // Card indexes are indexes into _datas, so it has to be complete before the roll is started
    // with its size. With five targets of which two have run out, the roll gets three.
    for (const auto& target : targets)
        if (target->IsValidTime())
            _datas.push_back(target);
    _rollSelector->Initialize(int(_datas.size()), {this, &WallDefenseTargetList::ShowCard});
    UIUtil::SetDisplay(_empty, _datas.empty());
    // With foes in the list, the panel is filled through OnSelectItem instead.
    if (_datas.empty())
        _selectedTarget->Initialize(nullptr);
}

void WallDefenseTargetList::ShowCard(int index, SceneObject* card)
{
    if (index < 0 || size_t(index) >= _datas.size())
        return;
    const auto item = card->Get<WallDefenseTargetListItem>();
    // A tap on a card only turns the roll to it; the foe is chosen when the card reports its
    // selection.
    item->OnTapAction = {this, [this](SceneObject* tapped) { _rollSelector->SetPosition(tapped); }};
    item->OnSelectAction = {this, &WallDefenseTargetList::OnSelectItem};
    item->OnDeselectAction = {this, [this](int64_t dataId) { OnDeselectAction(dataId); }};
    item->Initialize(_datas[size_t(index)]);
}

void WallDefenseTargetList::OnSelectItem(int64_t dataId)
{
    // An id that is no longer in the list leaves the panel as it is, but the owner is told all the
    // same.
    if (const auto target = WallDefenseSystem::GetTargetData(_datas, dataId))
        _selectedTarget->Initialize(target);
    OnSelectAction(dataId);
}

void WallDefenseTargetList::UpdateReloadedTargetData(const Ref<WallDefenseTargetData>& target)
{
    // Goes to the panel alone: neither _datas nor the cards change here.
    if (target)
        _selectedTarget->Refresh(*target);
}

void WallDefenseTargetList::Play(const char* listClip, const char* clip)
{
    UIUtil::Restart(_listAnimation, listClip);
    UIUtil::Restart(_animation, clip);
}

} // namespace App
