/*
 * Runs a row of buttons, one for each party, coloured by the element of the party's foremost
 * member. The list hands each button its party and tap handler, then SetParam marks the one whose
 * number is current; it can be called again alone when the choice changes.
 */
#include "party/rows/PartySortButtonList.hpp"

#include "data/queries/common/ConstantsExtensions.hpp"
#include "data/queries/style/MstPlayerStyleRecordExtensions.hpp"
#include "records/master/battle.hpp"
#include "records/master/player_style.hpp"
#include "records/master/skill.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(PartySortButton)
HOVRA_COMPONENT(PartySortButtonList)

namespace
{

// Of the foremost member.
MstAttributionEnum GetAttribution(const PartyData& party)
{
    // The lowest PositionIdx wins whatever the order of the list, and places without a style don't
    // count: with places 2, 0 and 1, where 0 is empty, the member at 1 leads.
    const PartyUnitData* leader = nullptr;
    for (const auto& unit : party.Units)
        if (unit && unit->StyleId > 0 && (!leader || unit->PositionIdx < leader->PositionIdx))
            leader = unit;
    const auto& master = Master();
    const auto style = leader ? master.Get<MstPlayerStyleRecord>().Get(leader->StyleId) : nullptr;
    const auto magic = GetMagicAttribution(style, master);
    // A party without a leader or a magic element falls back to None, which still names a colour
    // below.
    return magic ? magic->Attribution : MstAttributionEnum::None;
}

} // namespace

void PartySortButton::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_baseOffImage, _baseOnImage, _onText, _offText, _colorContainerAttributions, _button));
}

void PartySortButton::WhenCreated()
{
    // The handler reads _partyData and OnTap when the tap comes, so adding it once is enough for
    // every later Initialize.
    UIUtil::AddListener(_button, {this, [this] { OnTap(_partyData); }});
}

void PartySortButton::Initialize(const Ref<PartyData>& party)
{
    // Must be set before SetButtonColor, which dereferences it; a null party isn't allowed.
    _partyData = party;
    SetButtonColor();
    SetButtonSelected(false);
}

void PartySortButton::SetButtonColor()
{
    // The container needs two entries for each name, one ending in "_Off" and one in "_On".
    const std::string name = GetSpriteContainerName(GetAttribution(*_partyData));
    UIUtil::SetColor(_baseOffImage, _colorContainerAttributions->GetColor(name + "_Off"));
    UIUtil::SetColor(_baseOnImage, _colorContainerAttributions->GetColor(name + "_On"));
}

void PartySortButton::SetButtonSelected(bool selected)
{
    for (SceneObject* part : {static_cast<SceneObject*>(_onText), _baseOnImage->GetSceneObject()})
        UIUtil::SetDisplay(part, selected);
    for (SceneObject* part : {static_cast<SceneObject*>(_offText), _baseOffImage->GetSceneObject()})
        UIUtil::SetDisplay(part, !selected);
}

void PartySortButton::SetButtonEnabled(bool enable) { _button->SetEnabled(enable); }

void PartySortButtonList::Initialize(const List<Ref<PartyData>>& partys, int64_t currentPartyNo)
{
    for (size_t i = 0; i < _buttonList.size(); ++i)
    {
        const auto& button = _buttonList[i];
        // With 3 parties and 5 buttons the last two are hidden; parties beyond the buttons aren't
        // shown.
        UIUtil::SetDisplay(button, i < partys.size());
        if (i >= partys.size())
            continue;
        button->Initialize(partys[i]);
        // OnTapPartyButton must be set before this, as the buttons receive it here.
        button->OnTap = OnTapPartyButton;
    }
    // Comes last, because each button's Initialize clears its selection.
    SetParam(currentPartyNo);
}

void PartySortButtonList::SetParam(int64_t currentPartyNo)
{
    for (const auto& button : _buttonList)
        button->SetButtonSelected(button->GetPartyNo() == currentPartyNo);
}

void PartySortButtonList::SetAllButtonEnable(bool enable)
{
    for (const auto& button : _buttonList)
        button->SetButtonEnabled(enable);
}

} // namespace App
