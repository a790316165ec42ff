/*
 * Starts the scene of party editing: it hands PartyEdit the way back and the extra unit from the
 * entry it was told, and hides the loading display once that is done.
 */
#include "party/PartyEditSequence.hpp"

#include "dialogs/NowLoading.hpp"
#include "engine/ComponentClass.hpp"
#include "menus/home/HomeVisit.hpp"

namespace App
{

HOVRA_COMPONENT(PartyEditSequence)

void PartyEditSequence::WhenStarted()
{
    HomeVisit::PlayHomeBgm(); // the side menu leads here from the book, too
    const auto entry = Screen::WhatWasTold<PartyEditEntry>();
    _partyEdit->OnClose = {
        this, [back = entry.BackScene](const Ref<PartyData>&, const Ref<ClientPartyData>&) { Screen::GoTo(back); }};
    _partyEdit->Initialize({.ExtraUnit = entry.ExtraUnit});
    NowLoading::Instance()->Hide();
}

} // namespace App
