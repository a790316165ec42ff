/*
 * Shows one spirit's rise in level, and whether its protection is open. SetUnitResult compares the
 * values before and after, works out the state of the protection and starts loading the picture.
 * Play waits for that picture, runs the panel and, if the protection has just opened, lays a
 * second animation over it with a tap of its own. The same panel serves for several spirits in
 * turn, so each run sets its state anew.
 */
#include "kit/levelup/CommonLevelUpSpirit.hpp"

#include "audio/AudioManager.hpp"
#include "core/Message.hpp"
#include "data/queries/chara/MstCharaRecordExtensions.hpp"
#include "data/queries/gear/MstSpiritRecordExtensions.hpp"
#include "engine/ComponentClass.hpp"
#include "records/master/message_ids.hpp"
#include "records/master/spirit.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(CommonLevelUpSpirit)

void CommonLevelUpSpirit::SetUnitResult(const CommonLevelUpUnitData& unit)
{
    const auto& master = Master();
    const auto spirit = master.Get<MstSpiritRecord>().Get(unit.SpiritId);
    std::vector<RisenValue> values;
    // Each value is worked out at both levels, and only those that have grown get a row.
    for (const auto type : GetSpiritParamList())
    {
        const int64_t before =
            GetStatusUpValue(spirit, master, unit.SpiritBeforeLv, unit.SpiritBeforeLimitBreakCnt, type);
        const int64_t after = GetStatusUpValue(spirit, master, unit.SpiritAfterLv, unit.SpiritAfterLimitBreakCnt, type);
        if (before < after)
            values.push_back({GetDisplayName(type), before, after});
    }
    ShowLevels(unit.SpiritBeforeLv, unit.SpiritAfterLv);
    ShowRisenValues(values);

    const int32_t level = GetProtectionLevel(spirit, master);
    const bool isOpen = unit.SpiritAfterLv >= level;
    // Open now but not before. If protection opens at 50, going from 48 to 52 opens it this time,
    // 50 to 52 had it open already, and 40 to 45 leaves it closed.
    _isOpenProtection = isOpen && unit.SpiritBeforeLv < level;
    UIUtil::SetDisplay(_nullProtectionOn, isOpen);
    UIUtil::SetDisplay(_nullProtectionOff, !isOpen);
    UIUtil::SetText(_textProtectionLevel, Message::Get(MstMessageTypeEnum::InfoOpenProtection, {level}));
    // Tells a protection that has just opened from one that was open before.
    UIUtil::SetText(_protectionOnText,
        Message::Get(
            _isOpenProtection ? MstMessageTypeEnum::OpenProtectionThisTime : MstMessageTypeEnum::OpenedProtection));
    SpriteManager::SetSpiritWhole(_imageChara, unit.SpiritId, _loadInfo);
}

Routine CommonLevelUpSpirit::Play(CommonLevelUpUnitData unit, bool isProtection, Callback<void()> onLeave)
{
    // Hidden first, so the overlay can't show before its turn below.
    UIUtil::SetDisplay(_simpleAnimationProtection, false);
    // Comes before the wait and the test of _isOpenProtection, because it starts the load and sets
    // that flag.
    SetUnitResult(unit);
    co_yield WaitForPicture();
    UIUtil::SetDisplay(this, true);
    if (!isProtection)
        AudioManager::PlaySe(SeMap::BundleCue::Se_LevelUp_Character);
    co_yield UIUtil::WaitForPlayAnimation(_simpleAnimation, "Default");
    // For the party's own spirit the overlay is skipped even if its protection has just opened;
    // the text on the panel still tells of it.
    if (_isOpenProtection && !isProtection)
    {
        AudioManager::PlaySe(SeMap::BundleCue::Se_Unlock_SpiritProtection);
        UIUtil::SetDisplay(_simpleAnimationProtection, true);
        co_yield UIUtil::WaitForPlayAnimation(_simpleAnimationProtection, "Default");
        UIUtil::Restart(_simpleAnimationProtection, "Loop");
        // This tap only closes the overlay. A second one, further down, leaves the panel.
        co_yield WaitForTap();
        co_yield UIUtil::WaitForPlayAnimation(_simpleAnimationProtection, "Out");
        UIUtil::SetDisplay(_simpleAnimationProtection, false);
    }
    UIUtil::Restart(_simpleAnimation, "Loop");
    co_yield WaitForTap();
    co_yield Leave(onLeave);
}

void CommonLevelUpSpirit::Bind(SceneFields& fields)
{
    // The base class needs its own fields bound as well, or its levels, rows and tap screen would
    // have nothing to work on.
    LevelUpPanel::Bind(fields);
    fields.Bind(NAMED(
        _simpleAnimationProtection, _nullProtectionOn, _nullProtectionOff, _textProtectionLevel, _protectionOnText));
}

} // namespace App
