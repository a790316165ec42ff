/*
 * Runs the lessons of this screen. ShowTutorial() picks between the weapon lesson, if that one is
 * reserved, and the usual picture pages. The weapon lesson shuts out other input, has the player
 * tap one member's weapon button and then opens the equipment screen, while ExplainWeaponList()
 * runs beside it and gives the last message. Input that was shut off must be given back on every
 * way out: ExplainWeapons() does so itself if the party is empty, otherwise ExplainWeaponList()
 * does it at its end.
 */
#include "party/PartyEdit.hpp"

#include "data/queries/chara/MstCharaRecordExtensions.hpp"
#include "data/queries/settings/MstTutorialParamRecordExtensions.hpp"
#include "data/queries/style/MstPlayerStyleRecordExtensions.hpp"
#include "kit/tutorial/TutorialManager.hpp"
#include "records/master/chara.hpp"
#include "records/master/player_style.hpp"
#include "records/master/tutorial.hpp"
#include "records/master/weapon.hpp"

#include <algorithm>

namespace App
{

Routine PartyEdit::ShowTutorial()
{
    using Type = MstTutorialTypeEnum;
    const auto tutorials = TutorialManager::Instance();
    if (tutorials && tutorials->GetReserveTemporaryTutorial() == Type::QuestClearEquipWeapon)
        return ExplainWeapons();
    return TutorialManager::ShowImageIfNeeded(MstTutorialSceneTypeEnum::PartyEdit, Type::PartyEditSpiritProtection);
}

// The story map has led the player here. It ends with the weapons of whoever fights with the kind that was found: the
// hero, rather than somebody else.
Routine PartyEdit::ExplainWeapons()
{
    const auto tutorials = TutorialManager::Instance();
    tutorials->PlayedTemporaryTutorial(true);
    tutorials->SetExternalInput(false);
    tutorials->SetTransparentBlock(true);
    // The cards are read further down, so the row has to be ready first.
    while (!Row()->IsReady())
        co_yield Frame();
    co_yield tutorials->ShowAndHideMessage(MstTutorialMessageTypeEnum::QuestClearEquipWeapon_02);

    const auto& master = Master();
    const auto lesson = GetRecord(master.Get<MstTutorialParamRecord>(), MstTutorialTypeEnum::QuestClearEquipWeapon);
    const auto weapon = master.Get<MstWeaponRecord>().Get(FieldOf(lesson, &MstTutorialParamRecord::WeaponId));
    const auto& cards = Row()->GetCurrentCharacterListItems();
    const auto find = [&](bool isHero)
    {
        return std::ranges::find_if(cards,
            [&](const auto& card)
            {
                const auto kind = GetWeaponCategory(master, card->GetStyleId());
                return weapon && kind && kind->Id == weapon->CategoryId
                    && (!isHero || IsHero(master.Get<MstCharaRecord>().Get(card->GetCharaId())));
            });
    };
    // The order is: a hero who uses the weapon's category, then anybody who does, then the first
    // card that isn't empty. If the hero uses category 1, another member category 3 and the weapon
    // is of category 3, the other member is chosen. Without a weapon record nobody matches, and
    // the first filled card is taken.
    const auto hero = find(true), owner = hero == cards.end() ? find(false) : hero;
    const auto somebody = std::ranges::find_if(cards, [](const auto& card) { return !card->IsEmpty(); });
    if (somebody == cards.end())
    {
        // Nobody is there to tap on, so the lesson ends here and must undo both locks itself.
        tutorials->SetTransparentBlock(false);
        tutorials->SetExternalInput(true);
        co_return;
    }
    const Handle<CharacterListItem> card = owner == cards.end() ? *somebody : *owner;
    const auto button = card->GetWeaponButton();
    const Answer<bool> isTapped;
    // The listener writes through its copy of the answer, which the loop below reads once a frame.
    UIUtil::AddListener(button, {this, [isTapped] { *isTapped = true; }});
    co_yield tutorials->ShowRectBlock(TutorialManager::RectBlockSetting::Around(button));
    tutorials->SetTransparentBlock(false);
    while (!*isTapped)
        co_yield Frame();
    tutorials->ClearBlock();
    // Started before the equipment screen and not waited for: the next line waits for
    // EditEquipment() to end, and the message has to appear while that screen is open.
    Run(ExplainWeaponList());
    co_yield EditEquipment(card->GetPosition(), CharacterEditSequence::InitType::Weapon);
}

Routine PartyEdit::ExplainWeaponList()
{
    const auto tutorials = TutorialManager::Instance();
    tutorials->SetTransparentBlock(true);
    Handle<CharacterEditSequence> list;
    // The search comes after the wait, so at least one frame passes; the loop goes on until the
    // screen exists and is idle.
    for (; !list || !list->IsIdle(); list = Scene::FindComponent<CharacterEditSequence>())
        co_yield Frame();
    co_yield tutorials->ShowAndHideMessage(MstTutorialMessageTypeEnum::QuestClearEquipWeapon_03);
    tutorials->SetTransparentBlock(false);
    tutorials->SetExternalInput(true);
}

} // namespace App
