/*
 * Feeds materials to the chosen spirit and shows what came of it. Feed asks first if the selection
 * panel reports a surplus, sends the upgrade, and compares the level of the old record with that
 * of the new one. The same level gives an effect on the gauge, another one the level-up
 * presentation. GoOn follows both success and failure, but not a declined question.
 */
#include "core/Message.hpp"
#include "data/rules/spirit/SpiritGrowth.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "dialogs/DialogManager.hpp"
#include "hub/gear/Equipment.hpp"
#include "kit/levelup/CommonLevelUp.hpp"
#include "net/api/ResCode.hpp"
#include "records/master/message_ids.hpp"
#include "spirits/SpiritCustomSequence.hpp"
#include "spirits/SpiritFeedTab.hpp"
#include "spirits/SpiritMaterialSelect.hpp"

namespace App
{

// Spirits are fed, and their level rises: content/templates/spirits/SpiritUpgrade.json
class SpiritUpgrade final : public SpiritFeedTab
{
    void Bind(SceneFields& fields) override
    {
        SpiritFeedTab::Bind(fields);
        fields.Bind(NAMED(_commonLevelUp));
    }
    void ShowList() override { FillList(_itemListBox, {.Type = ItemListBox::Type::UpgradeSpirit}); }
    bool IsFull(const SpiritData* spirit) const override { return IsMaxLevel(spirit, Master()); }

    Routine Feed(std::map<int64_t, int64_t> countsByMaterial) override
    {
        const auto panel = _materialSelect->GetSceneObject()->Get<SpiritMaterialSelect>();
        if (panel->IsSurplusMaterial())
        {
            // A no ends the routine before anything is sent.
            if (!co_await DialogManager::OpenQuestion(Message::Get(MstMessageTypeEnum::TitleCaution),
                    Message::Get(MstMessageTypeEnum::MsgSurplusSpiritMaterial)))
                co_return;
        }
        // Holds on to the old record: the answer replaces it in the player's data, and its level
        // is needed for the comparison below.
        const auto before = GetSpirit();
        const auto answer = co_await Hub<Equipment>()->SendSpiritUpgrade(before->UniqueIdx, countsByMaterial);
        const int32_t code = CodeOf(answer);
        if (IsSuccess(code))
        {
            _isExecute = true;
            _parent->Header()->UpdateCurrent();
            // Looked up anew by UniqueIdx, because the record in hand still has the old values.
            // From level 10 to 12 the presentation plays; at 10 and 10 only the gauge moves.
            const auto after = Shared::GetSpiritData(&Hub()->User(), before->UniqueIdx);
            if (after->Lv == before->Lv)
                panel->ShowGaugeEffect();
            else
                co_yield ShowLevelUp(before, after);
        }
        co_yield DialogManager::TellFailure(code);
        co_yield GoOn();
    }

    Routine ShowLevelUp(Ref<SpiritData> before, Ref<SpiritData> after)
    {
        CommonLevelUpData data;
        data.UnitDatas[MstPartyUnitPositionEnum::Main1] = {.SpiritId = after->SpiritId,
            .SpiritBeforeLv = before->Lv,
            .SpiritAfterLv = after->Lv,
            .SpiritBeforeLimitBreakCnt = before->LimitBreakCnt,
            .SpiritAfterLimitBreakCnt = after->LimitBreakCnt};
        const auto levelUp = Instantiate<CommonLevelUp>(_commonLevelUp);
        co_yield levelUp->Play(data);
        // Play has ended by now. Each level-up makes its own presentation, so each must remove it.
        levelUp->GetSceneObject()->Destroy();
    }

    Ref<const Template> _commonLevelUp;
};

HOVRA_COMPONENT(SpiritUpgrade)

} // namespace App
