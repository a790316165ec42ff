/*
 * Supplies copies of the wall defence teams for editing, and shows the name of the current team
 * beside the attack and HP bonus. The bonus is computed from all the teams together, so a change
 * in one of them can move the numbers while another is on view. Show can be called repeatedly,
 * since unchanged numbers are left alone.
 */
#include "party/PartyEditWallDefense.hpp"

#include "core/Message.hpp"
#include "data/user/Clone.hpp"
#include "dialogs/DialogManager.hpp"
#include "engine/ComponentClass.hpp"
#include "hub/party/ClientParties.hpp"
#include "hub/party/PartyStore.hpp"
#include "hub/party/TeamName.hpp"
#include "records/master/message_ids.hpp"
#include "records/master/player.hpp"

namespace App
{

HOVRA_COMPONENT(PartyEditWallDefense)

void PartyEditWallDefense::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_wdPartyName, _bonusAttack, _bonusHp, _bonusInfoButton));
}

void PartyEditWallDefense::WhenCreated()
{
    OnTap(_bonusInfoButton,
        {this, []
            {
                return DialogManager::OpenNotice(Message::Get(MstMessageTypeEnum::TitlePartyBonus),
                    Message::Get(MstMessageTypeEnum::MsgWdPartyBonus));
            }});
}

EditedPartys PartyEditWallDefense::TakePartys()
{
    Parties teams;
    // Cloning keeps edits away from the teams that the store holds.
    for (const auto& team : Hub<PartyStore>()->WallDefensePartys())
        teams.push_back(Clone(team));
    return EditedPartys(std::move(teams), EditedPartys::Pool::Shared);
}

void PartyEditWallDefense::Show(const EditedPartys& teams, int32_t partyNo)
{
    UIUtil::SetText(_wdPartyName, GetTeamName(MstPartyNoEnum(partyNo)));
    const auto bonus = Hub<ClientParties>()->GetPartyBonusHpAtk(teams.GetAll());
    ShowBonus(_bonusAttack, _attack, bonus.Atk);
    ShowBonus(_bonusHp, _hp, bonus.Hp);
}

// It counts only from one value to another.
void PartyEditWallDefense::ShowBonus(QelUITextCountUp* number, std::optional<int64_t>& shown, int64_t value)
{
    // A first value of 100 is set and stopped, a second 100 returns early, and 120 after that is
    // set and played.
    const auto before = std::exchange(shown, value);
    if (before == value)
        return;
    number->Set(value);
    if (before)
        number->Play();
    else
        number->Stop();
}

} // namespace App
