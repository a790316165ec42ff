#include "tools/fights/UnseenFights.hpp"

#include "battle/flow/NormalBattleSystem.hpp"
#include "battle/objects/BattleObjectManager.hpp"
#include "data/queries/LotterySource.hpp"
#include "data/rules/common/RandUtil.hpp"
#include "engine/Clock.hpp"
#include "engine/FrameLoop.hpp"
#include "records/master/dungeon.hpp"

namespace App
{

namespace
{

constexpr double FrameSeconds = 1; // nothing in a fight has to be seen on its way
constexpr int MostFrames = 50'000;

template <class T>
T* Make()
{
    return (new SceneObject)->Add<T>();
}

} // namespace

UnseenFights::UnseenFights()
{
    Clock::Start(true, FrameSeconds);
    _manager = Make<BattleManager>();
}

UnseenFights::~UnseenFights()
{
    if (_manager)
        _manager->GetSceneObject()->Destroy();
    FrameLoop::RunFrame();
    Clock::Start(true);
}

// Whoever is badly hurt as the turn comes drinks first.
void UnseenFights::TakeFlask(bool isIn)
{
    constexpr int64_t Low = 45; // per cent
    const auto system = NormalBattleSystem::Instance();
    CharacterActor* active = isIn ? system->ActiveCharacter() : nullptr;
    if (!active || active->Group != ActorGroup::Player)
        return;
    const auto flask = BattleManager::Instance()->GetSupportItemData(MstItemPartySupportTypeEnum::HpRecovery);
    const int64_t most = active->Status->GetMaxHitPointDamaged();
    if (flask && flask->Current > 0 && active->Status->Hp() * 100 < most * Low)
        system->InvokeHeal(active);
}

UnseenFights::Outcome UnseenFights::Play(
    const Ref<BattleBasicData>& setting, Care care, uint64_t seed, const Hand& hand)
{
    RandUtil rand(seed);
    LotteryUtil::SetRand(rand);
    _manager->Prepare(setting);
    const Handle<BattleCore> world = Make<BattleCore>();
    const Handle<BattleObjectManager> objects = Make<BattleObjectManager>();
    const Handle<NormalBattleSystem> system = Make<NormalBattleSystem>();
    system->Settings.IsAuto = system->Settings.IsBossAuto = care != Care::Careful;
    if (care != Care::Untouched)
        system->Settings.Target = BattleSettings::BattleTarget::Same; // as players do
    int turns = 0;
    BattleNews::OnTurn.Add({system,
        [&turns, system](bool isIn) { turns += isIn && system->ActiveCharacter()->Group == ActorGroup::Player; }});
    if (care == Care::Careful)
        BattleNews::OnTurn.Add({system, &UnseenFights::TakeFlask});

    for (int frame = 0; frame < MostFrames && !system->IsFinish(); ++frame)
    {
        if (system->IsReady())
            system->PlayBattle();
        if (care == Care::Careful)
            hand.Act();
        FrameLoop::RunFrame();
    }
    _most.clear();
    for (const auto& player : world->Players())
        _most[player->PartyUnitData()->Style->StyleId] = player->GetMaxHitPointDamaged();
    const auto result = _manager->Result()->BattleResultEnum;
    const Outcome outcome{.IsOver = system->IsFinish(),
        .IsWon = result == BattleConstants::BattleResultEnum::Win || result == BattleConstants::BattleResultEnum::Break,
        .Turns = double(turns) / double(std::max<size_t>(world->Players().size(), 1))};
    system->GetSceneObject()->Destroy();
    objects->GetSceneObject()->Destroy();
    world->GetSceneObject()->Destroy();
    FrameLoop::RunFrame();
    LotteryUtil::ClientRand = nullptr;
    return outcome;
}

void UnseenFights::Rest(const ClientPartyData& party, double share) const
{
    for (const auto& [position, unit] : party.Units)
        if (const auto most = _most.find(unit->Style->StyleId); most != _most.end())
            unit->Status->Hp = std::min(unit->Status->Hp + int64_t(double(most->second) * share), most->second);
}

void UnseenFights::Drink(const ClientPartyData& party) const
{
    const auto flask = party.SupportItem.GetFirstType(MstItemPartySupportTypeEnum::HpRecovery);
    while (flask && flask->Current > 0)
    {
        const ClientPartyUnitData* weakest = nullptr;
        double least = 0.5;
        for (const auto& [position, unit] : party.Units)
            if (const auto most = _most.find(unit->Style->StyleId); most != _most.end() && unit->Status->Hp > 0)
                if (const double share = double(unit->Status->Hp) / double(most->second); share <= least)
                {
                    least = share;
                    weakest = unit.operator->();
                }
        if (!weakest)
            return;
        --flask->Current;
        weakest->Status->Hp += _most.at(weakest->Style->StyleId) / 2;
    }
}

} // namespace App
