/*
 * Raises how far a spirit can be levelled by spending materials. Feed asks the server first, and
 * only a success plays the effect, reads the spirit back from the user's data and passes it to the
 * tab and the material panel. A failed request or a spirit that can take no more ends at the list;
 * otherwise the tab stays open for another round.
 */
#include "data/rules/spirit/SpiritGrowth.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "dialogs/DialogManager.hpp"
#include "hub/gear/Equipment.hpp"
#include "kit/tutorial/TutorialManager.hpp"
#include "net/api/ResCode.hpp"
#include "records/master/tutorial.hpp"
#include "spirits/SpiritCustomSequence.hpp"
#include "spirits/SpiritFeedTab.hpp"
#include "spirits/SpiritResultEffect.hpp"

namespace App
{

// Materials leave spirits room for more levels: content/templates/spirits/SpiritAddMaxLv.json
// Whoever opened the workshop for this looks at the spirit itself, so this tab never says that something has changed.
class SpiritAddMaxLv final : public SpiritFeedTab
{
    void Bind(SceneFields& fields) override
    {
        SpiritFeedTab::Bind(fields);
        fields.Bind(NAMED(_resultEffect));
    }
    void ShowList() override { FillList(_itemListBox, {.Type = ItemListBox::Type::AddMaxLvSpirit}); }
    bool IsFull(const SpiritData* spirit) const override
    {
        return IsMaxAddMaxLvCount(spirit, QueryContext().Now(), Master());
    }
    Routine Open(Ref<SpiritData> spirit) override
    {
        co_yield SpiritFeedTab::Open(spirit);
        co_yield TutorialManager::ShowImageIfNeeded(
            MstTutorialSceneTypeEnum::SpiritAddMaxLv, MstTutorialTypeEnum::SpiritAddMaxLvIntroduction);
    }

    Routine Feed(std::map<int64_t, int64_t> countsByMaterial) override
    {
        const auto before = GetSpirit();
        // Only the first entry is read, so the map must hold at least one: {7: 3} sends material 7
        // with a count of 3.
        const auto [materialId, count] = *countsByMaterial.begin();
        const auto answer =
            co_await Hub<Equipment>()->SendSpiritAddMaxLv(before->UniqueIdx, materialId, int32_t(count));
        if (!IsSuccess(answer))
        {
            co_yield DialogManager::TellFailure(answer);
            co_yield GoToList();
            co_return;
        }
        co_yield UIUtil::WaitForPlayAnimation(_rootAnimation, "Out");
        // The navigator is sent aside for the effect and called back after the "Default"
        // animation; the failure path above returns before either.
        _parent->SendAside();
        co_yield SpiritResultEffect::Show(_resultEffect, before, SeMap::BundleCue::Se_Unlock_UpperLimit_Spirit);
        // Looked up again by UniqueIdx after the answer, so the panel and IsFull work with the
        // entry that the user's data hold now.
        const auto after = Shared::GetSpiritData(&Hub()->User(), before->UniqueIdx);
        SetSpirit(after);
        _materialSelect->SetSpiritData(after);
        _parent->Header()->UpdateCurrent();
        co_yield UIUtil::WaitForPlayAnimation(_rootAnimation, "Default");
        _parent->CallBack(MstNavigatorTalkTypeEnum::Upgrade);
        if (!IsFull(after))
            co_return;
        SetSpirit(nullptr);
        co_yield GoToList();
    }

    Ref<const Template> _resultEffect;
};

HOVRA_COMPONENT(SpiritAddMaxLv)

} // namespace App
