/*
 * Creates one of two opening cards, plays its single clip and lets the caller wait for the end.
 * CreateOpening has to come before StartIn and WaitIn, which pass their work on to the card it
 * made.
 */
#include "camp/windows/CampOpening.hpp"

#include "core/Message.hpp"
#include "engine/ComponentClass.hpp"
#include "hub/item/Belongings.hpp"
#include "records/master/message_ids.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(CampOpening)
HOVRA_COMPONENT(CampOpeningSimple)

void CampOpeningSimple::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_anim));
    // Optional, because a card may come without these labels; CreateOpening sets texts on the
    // tutorial card alone.
    fields.BindOptional(NAMED(_textMessage1, _textMessage2));
}

void CampOpeningSimple::SetText(const Text& text1, const Text& text2)
{
    UIUtil::SetText(_textMessage1, text1);
    UIUtil::SetText(_textMessage2, text2);
}

void CampOpeningSimple::StartIn()
{
    UIUtil::SetDisplay(this, true);
    UIUtil::Restart(_anim, "Default");
}

Routine CampOpeningSimple::WaitIn() { return UIUtil::WaitForNormalizedTime(_anim, "Default"); }

void CampOpening::CreateOpening(bool isTutorial)
{
    _opening = Instantiate<CampOpeningSimple>(isTutorial ? _tutorialCard : _normalCard, _root);
    if (isTutorial)
        _opening->SetText(Message::Get(MstMessageTypeEnum::CampIntroduction1),
            Message::Get(MstMessageTypeEnum::CampIntroduction2, {Hub<Belongings>()->GetHeroNameInStory()}));
}

void CampOpening::StartIn()
{
    UIUtil::SetDisplay(this, true);
    // Without a card the window is still shown, but nothing plays and WaitIn ends at once.
    if (_opening)
        _opening->StartIn();
}

Routine CampOpening::WaitIn()
{
    if (_opening)
        co_yield _opening->WaitIn();
}

} // namespace App
