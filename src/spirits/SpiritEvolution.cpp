/*
 * Raises a spirit by one evolution step, and lets the player look through the monoliths in place
 * of the spirit list. A tap on a spirit sets the choice, and ShowChoice decides from it which
 * costs and which button appear. Evolve asks first, sends the request, plays the cut-in with the
 * spirit as it was and as it is now, and then rebuilds the list. The monolith view is a side
 * branch: SwitchList swaps the two lists, and the evolve button cannot be pressed while the
 * monoliths are up.
 */
#include "core/Message.hpp"
#include "data/queries/user/UserSpiritDataExtensions.hpp"
#include "data/rules/item/Prices.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "dialogs/DialogManager.hpp"
#include "hub/gear/Equipment.hpp"
#include "kit/results/CommonItemInfoWindow.hpp"
#include "kit/tutorial/TutorialManager.hpp"
#include "net/api/ResCode.hpp"
#include "records/master/item.hpp"
#include "records/master/message_ids.hpp"
#include "records/master/spirit.hpp"
#include "records/master/tutorial.hpp"
#include "spirits/SpiritCustomSequence.hpp"
#include "spirits/SpiritEvolutionConfirmContentDialog.hpp"
#include "spirits/SpiritEvolutionCutIn.hpp"

#include <array>

namespace App
{

// Some spirits grow into more, twice, for milestones: content/templates/spirits/SpiritEvolution.json
class SpiritEvolution final : public SpiritTab
{
    void Bind(SceneFields& fields) override
    {
        SpiritTab::Bind(fields);
        fields.Bind(NAMED(_monolithList, _monolithItemInformation, _evolutionMaterialList, _nullMaterial,
            _executeButton, _lackButton, _monolithButton, _cutIn, _baseAnimation, _listAnimations));
    }
    void WhenCreated() override
    {
        SpiritTab::WhenCreated();
        _itemListBox->OnCloseDialog = {this, [this] { ForgetHidden(); }};
        OnTap(_executeButton, {this, &SpiritEvolution::Evolve});
        OnTap(_monolithButton, {this, &SpiritEvolution::SwitchList});
    }
    Routine Open(Ref<SpiritData> spirit) override
    {
        ShowMonoliths(false);
        UIUtil::Restart(_listAnimations[0], "Default"); // the last visit may have ended at the monoliths
        // A spirit handed over from elsewhere may have no evolution at all or be at its last step
        // already. Then the tab opens with nothing chosen.
        const bool canGrow = spirit && CanEverGrow(spirit->SpiritId) && !IsMaxEvolution(spirit);
        co_yield SpiritTab::Open(canGrow ? spirit : nullptr);
        // Said after the tab has opened, and just for a spirit that could grow but cannot yet.
        if (canGrow && !IsEvolvable(spirit))
            _parent->Say(MstNavigatorTalkTypeEnum::ShortageMaterial);
        co_yield TutorialManager::ShowImageIfNeeded(
            MstTutorialSceneTypeEnum::SpiritEvolution, MstTutorialTypeEnum::SpiritEvolutionIntroduction);
    }
    void Back() override
    {
        // An open monolith window takes the first Back for itself; the next one leaves as usual.
        if (UIUtil::IsDisplayHierarchy(_monolithItemInformation))
            UIUtil::SetDisplay(_monolithItemInformation, false);
        else
            SpiritTab::Back();
    }

    // ---- the lists

    static bool CanEverGrow(int64_t spiritId)
    {
        // A spirit can grow if the evolution table has a row with its id, whatever step it has
        // reached. Spirits at their last step therefore pass too, and need IsMaxEvolution to be
        // told apart.
        return Master().Get<MstSpiritEvolutionRecord>().Find(
            [spiritId](const auto& row) { return row.Id == spiritId; });
    }
    void ShowList() override
    {
        ItemListBox::Setting setting{.Type = ItemListBox::Type::EvolutionSpirit};
        // The list box is told what to leave out, not what to show, so the spirits without any
        // evolution are gathered by their own unique ids.
        for (const auto& spirit : Hub()->User().Spirits)
            if (!CanEverGrow(spirit->SpiritId))
                setting.IgnoreIds.push_back(spirit->UniqueIdx);
        FillList(_itemListBox, setting);
    }
    Routine SwitchList()
    {
        // The flag serves as the index: 0 is the spirit list's animation, 1 the monoliths'.
        // ShowMonoliths flips it between the two waits, so the old list plays out and the new one
        // plays in.
        co_yield UIUtil::WaitForPlayAnimation(_listAnimations[size_t(_isMonoliths)], "Out");
        ShowMonoliths(!_isMonoliths);
        co_yield UIUtil::WaitForPlayAnimation(_listAnimations[size_t(_isMonoliths)], "Default");
    }
    void ShowMonoliths(bool isShown)
    {
        _isMonoliths = isShown;
        UIUtil::SetDisplay(_itemListBox, !isShown);
        UIUtil::SetDisplay(_monolithList, isShown);
        // Whichever way the lists change, a window left open over a monolith is closed.
        UIUtil::SetDisplay(_monolithItemInformation, false);
        // The button needs both the spirit list on screen and a spirit chosen.
        UIUtil::SetButtonInteractable(_executeButton, !isShown && GetSpirit());
        // The button names the list that a tap leads to, not the one in view.
        UIUtil::SetText(
            _monolithButton, Message::Get(isShown ? MstMessageTypeEnum::SpiritList : MstMessageTypeEnum::MonolithList));
        // The monolith list is set up anew each time it is shown, with the sort order loaded
        // again.
        if (isShown)
            _monolithList->Initialize(GetSceneObject(),
                {.Type = ItemListBox::Type::Monolith,
                    .SortParam = MakeRef<SortParam>(SortParam::Load("MonolithSortType", SortParam::Type::Rarity)),
                    .OnTapItem = {this, &SpiritEvolution::ShowMonolith}});
    }
    void ShowMonolith(ItemListItem* item)
    {
        const auto icon = item->GetMonolith();
        if (!icon)
            return;
        const auto& monolith = icon->GetItem();
        const auto row = Master().Get<MstMonolithRecord>().Get(monolith->ItemId);
        // One star for each point of rarity, so rarity 3 gives "★★★".
        std::string stars;
        for (int64_t star = 0; star < FieldOf(row, &MstMonolithRecord::Rarity); ++star)
            stars += "★";
        UIUtil::SetDisplay(_monolithItemInformation, true);
        _monolithItemInformation->Initialize(
            monolith, stars, {this, [this] { UIUtil::SetDisplay(_monolithItemInformation, false); }});
    }

    // ---- what the next step takes

    Prices GetCosts() const { return GetEvolutionCosts(*GetSpirit(), GetSpirit()->EvolutionCnt + 1); }
    void ShowChoice() override
    {
        // Without a spirit the evolve button stays visible but cannot be pressed. With one, it
        // gives way to the lack button if the step cannot be taken. The costs are asked for just
        // when there is a spirit, as GetCosts dereferences it.
        const auto& spirit = GetSpirit();
        const bool isLacking = spirit && !IsEvolvable(spirit);
        UIUtil::SetDisplay(_nullMaterial, bool(spirit));
        if (spirit)
            _evolutionMaterialList->ShowCosts(GetCosts());
        UIUtil::SetDisplay(_executeButton, !isLacking);
        UIUtil::SetDisplay(_lackButton, isLacking);
        UIUtil::SetButtonInteractable(_executeButton, bool(spirit));
    }
    void OnTapItem(const Ref<SpiritData>& spirit) override
    {
        // Compared before SetSpirit replaces the old choice; afterwards the two would be equal and
        // the panel's animation would not play. Tapping the same spirit again does not restart it.
        const bool isOther = FieldOf(GetSpirit(), &SpiritData::UniqueIdx) != spirit->UniqueIdx;
        SetSpirit(spirit);
        if (isOther)
            UIUtil::Restart(_baseAnimation, "Pos01ToPos02");
        if (!IsEvolvable(spirit))
            _parent->Say(MstNavigatorTalkTypeEnum::ShortageMaterial);
    }

    Routine Evolve()
    {
        // Held through the whole routine: it supplies the id and the step for the request, and the
        // old grade for the cut-in.
        const auto before = GetSpirit();
        if (co_await DialogManager::Ask(SpiritEvolutionConfirmContentDialog::MakeQuestion(before))
            != Dialog::ButtonType::Yes)
            co_return;

        // The request names the step to reach, not the one already reached: a spirit at 1 asks for
        // 2.
        const auto answer = co_await Hub<Equipment>()->SendSpiritEvolution(before->UniqueIdx, before->EvolutionCnt + 1);
        if (!IsSuccess(answer))
        {
            co_yield DialogManager::TellFailure(answer);
            co_return;
        }
        _isExecute = true;
        _parent->Header()->UpdateCurrent();
        // Looked up again by its unique id, to get the spirit as the user's data has it after the
        // request.
        const auto after = Shared::GetSpiritData(&Hub()->User(), before->UniqueIdx);
        // The tab plays out before the cut-in and comes back after it, so the list and panel are
        // rebuilt in between, out of the player's sight.
        co_yield UIUtil::WaitForPlayAnimation(_rootAnimation, "LimitBreakOut");
        _parent->SendAside();
        co_yield SpiritEvolutionCutIn::Show(_cutIn, before, after);
        // After the last step there is nothing more to do with this spirit, so the choice is
        // dropped and its info hidden. Otherwise it stays chosen for the next step.
        const bool isMax = IsMaxEvolution(after);
        ShowListAgain(isMax ? nullptr : after);
        if (isMax)
            HideInfo();
        co_yield UIUtil::WaitForPlayAnimation(_rootAnimation, "LimitBreakIn");
        _parent->CallBack(MstNavigatorTalkTypeEnum::LimitBreak);
    }

    Handle<ItemListBox> _monolithList;
    Handle<CommonItemInfoWindow> _monolithItemInformation;
    Handle<ItemList> _evolutionMaterialList;
    Handle<SceneObject> _nullMaterial;
    Handle<AppButton> _executeButton, _lackButton, _monolithButton;
    Ref<const Template> _cutIn;
    Handle<ClipPlayer> _baseAnimation; // of the chosen one's panel: "Pos01ToPos02"
    std::array<Handle<ClipPlayer>, 2> _listAnimations; // spirits, monoliths: "Default" and "Out"
    bool _isMonoliths = false; // the player looks at those in place of the spirits
};

HOVRA_COMPONENT(SpiritEvolution)

} // namespace App
