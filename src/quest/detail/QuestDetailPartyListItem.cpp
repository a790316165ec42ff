/*
 * Shows one place of a party: the member's face, level, marks and, during a run, what they have
 * left. Initialize stores the setting, resets what an earlier member may have left on, and stops
 * there if nobody is in the place. Otherwise ShowLevel, ShowMarks and ShowWhatIsLeft fill in the
 * rest from _setting. They use the unit without checking it, so they must run after that test.
 */
#include "quest/detail/QuestDetailPartyListItem.hpp"

#include "core/Message.hpp"
#include "data/queries/event/MstSeasonChallengeRecordExtensions.hpp"
#include "data/queries/map/MstWorldLayerRecordExtensions.hpp"
#include "data/queries/quest/MstQuestRecordExtensions.hpp"
#include "data/queries/user/UserStyleDataExtensions.hpp"
#include "data/rules/quest/QuestConditions.hpp"
#include "data/rules/style/CalcPlayerStyle.hpp"
#include "engine/ComponentClass.hpp"
#include "hub/party/ClientPartyData.hpp"
#include "hub/quest/PlayingQuest.hpp"
#include "party/rows/MemberStatusView.hpp"
#include "records/master/drama.hpp"
#include "records/master/map.hpp"
#include "records/master/message_ids.hpp"
#include "records/master/quest.hpp"
#include "ui/UIUtil.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(QuestDetailPartyListItem)

void QuestDetailPartyListItem::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_button, _styleImage, _attributionIcon, _weaponTypeIcon, _nullDispParam, _levelText,
        _conditionText, _conditionMark, _nullCampMark, _keyCharaIcon, _eventBonusIcon, _nobody, _enough, _tooLow));
    // These parts may be absent from a scene, so they need care wherever they are used directly.
    fields.BindOptional(NAMED(
        _hpGauge, _odGauge, _animOdMaxAppeal, _uiDecorator, _eventBonusIconObject, _seasonChallengeBonusIconObject));
}

void QuestDetailPartyListItem::WhenCreated()
{
    UIUtil::AddListener(_button,
        {this, [this]
            {
                // The unit is read at the time of the tap, so one listener serves whoever
                // Initialize puts here later.
                const auto& unit = _setting.UnitData;
                _setting.OnTapItem(unit && unit->Style ? unit->Style->StyleId : 0);
            }});
}

void QuestDetailPartyListItem::Initialize(Setting setting)
{
    _setting = std::move(setting);
    const ClientPartyUnitData* unit = _setting.UnitData;
    // A unit without a style or a character counts as nobody, because the methods below read both.
    const bool isThere = unit && unit->Style && unit->Chara;
    UIUtil::SetDisplay(_nobody, !isThere);
    for (const auto& part : {_attributionIcon->GetSceneObject(), _weaponTypeIcon->GetSceneObject()})
        UIUtil::SetDisplay(part, isThere);
    UIUtil::SetDisplay(_nullDispParam, isThere && _setting.QuestInfo.QuestRecord && IsPartyEditable(unit->Style));
    // Hidden before the early return, so that an empty place doesn't keep the marks of whoever
    // stood here before.
    for (const auto& mark : {_conditionMark, _nullCampMark, _keyCharaIcon, _eventBonusIcon})
        UIUtil::SetDisplay(mark, false);
    for (Component* part : std::initializer_list<Component*>{_hpGauge, _odGauge, _animOdMaxAppeal})
        UIUtil::SetDisplay(part, false);
    if (!isThere)
    {
        _loadInfo.Cancel(); // whoever was here may still be on the way
        return UIUtil::SetDisplay(_styleImage, false);
    }
    SpriteManager::SetStyleFace(_styleImage, unit->Style->StyleId, _loadInfo);
    MemberStatusView::ShowSigns(_attributionIcon, _weaponTypeIcon, *unit, &_setting.QuestInfo);
    ShowLevel();
    ShowMarks();
    ShowWhatIsLeft();
}

void QuestDetailPartyListItem::ShowWhatIsLeft()
{
    constexpr float Whole = 10000;
    const ClientPartyUnitData& unit = *_setting.UnitData;
    // Without a run the status is dropped, even if the unit carries one, and the HP gauge stays
    // hidden.
    const auto status = _setting.IsOnRun ? unit.Status : nullptr;
    if (_uiDecorator)
        _uiDecorator->Saturate(status && status->Hp < 1 ? 1 : 0);
    UIUtil::SetDisplay(_hpGauge, bool(status));
    // The share of HP is kept from dividing by zero by a maximum of at least 1. 300 HP of 1200
    // give 0.25; the penalty is in ten-thousandths, so 2500 gives 0.25 as well.
    if (status && _hpGauge)
        _hpGauge->SetValue(status->Hp, float(status->Hp) / float(std::max<int64_t>(PlayingQuest::CalcMaxHp(unit), 1)),
            float(status->MaxHpPenaltyRatio) / Whole);
    // A wall defense shows the overdrive gauge without a status, too. Elsewhere it goes with the
    // status, and the share stays 0 without one.
    const bool hasOverDrive = status || _setting.QuestInfo.WallDefenseRecord;
    const float overDrive = hasOverDrive ? MemberStatusView::GetOverDriveShare(unit, &_setting.QuestInfo) : 0;
    UIUtil::SetDisplay(_odGauge, hasOverDrive);
    UIUtil::SetGaugeValue(_odGauge, overDrive);
    UIUtil::SetDisplay(_animOdMaxAppeal, overDrive >= 1);
    PlayFullOverDrive();
}

void QuestDetailPartyListItem::PlayFullOverDrive()
{
    // Called after filling and again from WhenEnabled, since the loop is started only while the
    // object is really on display. A place filled while hidden gets its loop when it is enabled.
    if (UIUtil::IsDisplayHierarchy(_animOdMaxAppeal))
        UIUtil::PlaySafe(_animOdMaxAppeal, "Loop01");
}

void QuestDetailPartyListItem::ShowLevel()
{
    const ClientPartyUnitData& unit = *_setting.UnitData;
    const int32_t least = GetRecommendLevel(_setting.QuestInfo.QuestRecord, Master());
    UIUtil::SetText(_levelText, "Lv." + std::to_string(unit.Chara->Lv));
    // Reaching the recommended level is enough: with 40 recommended, 39 gets _tooLow and 40 gets
    // _enough.
    UIUtil::SetColor(_levelText, unit.Chara->Lv < least ? _tooLow : _enough);
}

// In a season, gear can bring it, too.
bool QuestDetailPartyListItem::HasBonus() const
{
    const ClientPartyUnitData& unit = *_setting.UnitData;
    const PartyEditQuestInfo& quest = _setting.QuestInfo;
    // A season asks about the style together with the spirit and accessory; other events look for
    // the style's id in their bonus list.
    return quest.EventType == MstEventTypeEnum::SeasonChallenge
        ? IsSeasonChallengeBonus(
              quest.SeasonChallengeBattleSetting, Master(), unit.Style, unit.BlessingSpirit, unit.Accessory)
        : std::ranges::count(quest.GetEventBonusStyleId(), unit.Style->StyleId) > 0;
}

void QuestDetailPartyListItem::ShowMarks()
{
    const MasterdataAccessor& master = Master();
    const ClientPartyUnitData& unit = *_setting.UnitData;
    const auto& quest = _setting.QuestInfo.QuestRecord;
    const auto layer = GetWorldLayerRecord(quest, master);
    UIUtil::SetDisplay(_keyCharaIcon, !_setting.IsGuest && layer && IsKeyCharacter(layer, master, unit.Chara->CharaId));
    UIUtil::SetDisplay(_eventBonusIcon, HasBonus());
    const bool isSeason = _setting.QuestInfo.EventType == MstEventTypeEnum::SeasonChallenge;
    // Both objects only choose the look of the bonus mark; whether it appears at all was settled
    // by HasBonus above.
    UIUtil::SetDisplay(_eventBonusIconObject, !isSeason);
    UIUtil::SetDisplay(_seasonChallengeBonusIconObject, isSeason);

    UIUtil::SetDisplay(_nullCampMark, HasCampStory(unit.Chara, quest));

    const bool isAway = !IsPartyEditable(unit.Style);
    // If the party can't be changed and the style isn't allowed either, the text for the
    // unchangeable party wins. Guests get neither, as the mark stays hidden for them.
    UIUtil::SetText(_conditionText,
        Message::Get(_setting.Unchangeable ? MstMessageTypeEnum::Unchangeable : MstMessageTypeEnum::NotAllowed));
    UIUtil::SetDisplay(_conditionMark, !_setting.IsGuest && (isAway || _setting.Unchangeable));
}

} // namespace App
