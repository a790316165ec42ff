/*
 * Runs the shared life of a gear cell: the button's callbacks lead to the derived class's
 * OnTapItem and OnPressItem, but are dropped until EachFrame has brought the state to Idle. That
 * takes _isInit being set and then IsIconReady answering true. Requests about marks are handed on
 * to the optional _commonIconParam and do nothing in a cell bound without one.
 */
#include "kit/cells/GearListItem.hpp"

#include "data/user/UserDataExtensions.hpp"
#include "kit/cells/CommonIconParam.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

void GearListItem::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_button, _nullInfo, _commonRarityBase));
    fields.BindOptional(NAMED(_commonIconParam, _selected, _nullAdd, _nullEmpty));
}

void GearListItem::WhenCreated()
{
    UIUtil::AddListener(_button,
        {this, [this]
            {
                if (_state == State::Idle)
                    OnTapItem();
            }});
    UIUtil::AddListenerLongPress(_button,
        {this, [this]
            {
                if (_state == State::Idle)
                    OnPressItem();
            }});
}

void GearListItem::EachFrame()
{
    // One step a frame: even with the picture ready at once, the first frame that sees _isInit
    // gives Wait and the next gives Idle.
    if (_state == State::Init && _isInit)
        _state = State::Wait;
    else if (_state == State::Wait && IsIconReady())
        _state = State::Idle;
}

void GearListItem::SetEmpty()
{
    const bool isEmpty = IsEmpty();
    UIUtil::SetDisplay(_nullAdd, isEmpty && _emptyType == EmptyType::Add);
    UIUtil::SetDisplay(_nullEmpty, isEmpty && _emptyType == EmptyType::None);
}

void GearListItem::ShowRarity(int64_t rarityId)
{
    if (rarityId > 0)
        _commonRarityBase->Initialize(rarityId);
}

void GearListItem::SetSelected(bool onOff) { UIUtil::SetDisplay(_selected, onOff); }
void GearListItem::SetButton(bool onOff) { UIUtil::SetButtonInteractable(_button, onOff); }

void GearListItem::SetEquipEnable(bool onOff)
{
    if (_commonIconParam)
        _commonIconParam->SetEquipIcon(onOff);
}

void GearListItem::SetCharaIconEnable(bool onOff, int64_t styleId)
{
    if (_commonIconParam)
        _commonIconParam->SetCharaIcon(onOff, styleId);
}

void GearListItem::SetLockEnable(bool onOff)
{
    if (_commonIconParam)
        _commonIconParam->SetLockIcon(onOff);
}

bool GearListItem::IsDispCharaIcon() const { return _commonIconParam && _commonIconParam->IsDispCharaIcon(); }

Ref<PlayerStyleData> GearListItem::GetEquipChara() const
{
    // The first test also guards the pointer used in the second. A cell may show that it is in use
    // without naming a style; the id is then 0 and nobody is returned.
    if (!IsDispCharaIcon() || _commonIconParam->GetEquipStyleId() < 1)
        return nullptr;
    return GetStyleData(QueryContext().User(), _commonIconParam->GetEquipStyleId());
}

} // namespace App
