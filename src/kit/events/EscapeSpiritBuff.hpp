#pragma once
#include "dialogs/Screen.hpp"
#include "kit/events/EscapeStepIcons.hpp"
#include "kit/icons/SpiritIcon.hpp"
#include "kit/marks/CombineText.hpp"
#include "kit/marks/RarityStarList.hpp"
#include "records/master/spirit_names.hpp"

namespace App
{

// The Glim that helps on an escape, and what the party has of it: events/EscapeBuffInfo.json
class EscapeBuffInfo final : public QelComponent
{
public:
    void Setup(int64_t eventId, const Callback<void()>& callback);
    void UpdateSpiritBuff(int32_t partyNo);

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;

    Handle<CombineText> _combineTextStamina, _combineTextItem, _spiritLimitBreakCount;
    Handle<SceneObject> _objNone, _objBase;
    Handle<SpiritIcon> _spiritIcon;
    Handle<RarityStarList> _rarity;
    Handle<EscapeBootsIcon> _bootsIcon;
    Handle<AppButton> _infoButton;
    int64_t _eventId = 0;
    Ref<const MstSpiritRecord> _buffSpirit;
    Callback<void()> _callback;
};

// What that Glim does, over the whole screen until it is tapped: events/EscapeComInfoSpiritBuff.json
class EscapeComInfoSpiritBuff final : public Screen
{
public:
    void Initialize(int64_t eventId, int32_t partyNo, const Callback<void()>& touchBlockAction);
    void UpdateSpiritBuff(int32_t partyNo);

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void OnTapBack() override { _touchBlockAction(); }

    Handle<AppButton> _touchBlock;
    Handle<CombineText> _combineTextStamina, _combineTextItemBonus;
    Handle<Label> _infoText;
    Handle<EscapeBootsIcon> _bootsIcon;
    Callback<void()> _touchBlockAction;
    int64_t _eventId = 0;
};

} // namespace App
