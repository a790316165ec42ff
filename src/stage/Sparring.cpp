#include "battle/BattleNews.hpp"
#include "battle/hud/CharacterDebugInfo.hpp"
#include "battle/hud/DangerSign.hpp"
#include "battle/hud/EntityStatusBar.hpp"
#include "battle/hud/FlyTextAbility.hpp"
#include "battle/hud/HitSign.hpp"
#include "battle/hud/OdGauge.hpp"
#include "battle/hud/TargetSign.hpp"
#include "battle/hud/VignetteRed.hpp"
#include "battle/rules/status/EnemyEntityStatus.hpp"
#include "battle/rules/status/PlayerEntityStatus.hpp"
#include "hub/party/ClientParties.hpp"

namespace App
{

namespace
{

// Stands there and is hurt.
template <ActorGroup Side>
class Dummy final : public EntityActor
{
public:
    Dummy() : EntityActor(Side) {}
};

} // namespace

// Whatever a fight shows over its figures, without a fight: somebody is hit, weakened and healed, again and again. It
// needs a player.
class Sparring final : public QelComponent
{
private:
    void Bind(SceneFields& fields) override
    {
        fields.Bind(NAMED(_partner, _foe, _heads, _vignette, _overdrive, _partnerBar, _foeBar, _hitSign, _targetSign,
            _dangerSign, _abilityNotice, _debugInfo));
    }
    void WhenStarted() override { Run(Spar()); }

    Handle<EntityStatusBar> Show(const Ref<const Template>& bar, EntityActor* figure)
    {
        const auto shown = Instantiate<EntityStatusBar>(bar, _heads);
        shown->Initialize(figure);
        shown->SetMode(EntityStatusBar::Mode::Active);
        return shown;
    }

    template <ActorGroup Side>
    static EntityActor* Stand(SceneObject* place, const Ref<EntityStatus>& status)
    {
        EntityActor* figure = place->Add<Dummy<Side>>();
        figure->Status = status;
        status->Reset();
        return figure;
    }

    Routine Spar()
    {
        using enum MstBattleHitTypeEnum;
        using Kind = FlyTextData::TextType;
        co_yield Seconds{0.2f}; // the camera gets there
        const auto party = Hub<ClientParties>()->GetClientPartyData();
        if (!party || party->Units.empty())
            co_return;
        const auto& [position, unit] = *party->Units.begin();
        const Handle<EntityActor> partner =
            Stand<ActorGroup::Player>(_partner, MakeRef<PlayerEntityStatus>(position, unit));
        const auto overdue = MakeRef<BattleEnemyData>(BattleEnemyData{.EnemyId = 1040100101000});
        const Handle<EntityActor> foe = Stand<ActorGroup::Enemy>(
            _foe, MakeRef<EnemyEntityStatus>(EnemySetData::EnemyData{.Lv = 5, .BattleEnemyData = overdue}));
        Show(_partnerBar, partner)->PlayNameAnimation();
        Show(_foeBar, foe);
        _vignette->SetEntityActor(partner);
        _overdrive->SetCharacter(partner->Status.get());
        const auto target = Instantiate<TargetSign>(_targetSign, foe->GetSceneObject());
        target->Initialize(foe);
        const auto hit = Instantiate<HitSign>(_hitSign, partner->GetSceneObject());
        const auto danger = Instantiate<DangerSign>(_dangerSign, _heads);
        danger->Initialize(partner);
        const auto debug = Instantiate<CharacterDebugInfo>(_debugInfo, _heads);
        debug->Initialize(foe);

        const FlyTextData texts[] = {{.Value = 1284}, {.Value = 73, .HitTypeEnum = Defend},
            {.Value = 2210, .HitTypeEnum = Critical}, {.Value = 3716, .IsCritical = true},
            {.Value = 41'250, .HitTypeEnum = Critical, .IsCritical = true}, {.Value = 5120, .IsBreak = true},
            {.Value = 9034, .IsCritical = true, .IsBreak = true}, {}, {.Value = 500, .HitTypeEnum = Recovery},
            {.Text = "GUARD", .Type = Kind::Text}, {.Text = "Defence UP", .Type = Kind::Buff},
            {.Text = "Attack DOWN", .Type = Kind::Debuff},
            {.Type = Kind::AttributionDown, .AttributionEnum = MstAttributionEnum::Wind}, {.Type = Kind::Remove}};
        for (bool isOn = true;; isOn = !isOn)
        {
            partner->Status->AddStatusAilmentData({.StatusAilment = MstStatusAilmentEnum::InvalidRecovery, .Turn = 3});
            hit->SetActive(isOn);
            target->SetActive(isOn);
            danger->SetActive(isOn);
            foe->Status->AddStatusEffectData({.StatusType = MstCharaStatusTypeEnum::Defense,
                .RateValue = FixedValueInt64(isOn ? -20 : 20),
                .Turn = 3});
            Instantiate<FlyTextAbility>(_abilityNotice, _heads)
                ->Initialize(partner, {MakeRef<AbilityElementData>(AbilityElementData{.AbilityElementId = 11011011})});
            for (const FlyTextData& text : texts)
            {
                foe->AddFlyText(text);
                debug->AddText(std::to_string(foe->Status->Hp()) + " HP");
                for (const auto& figure : {partner, foe})
                    figure->Status->AddDamage(figure->Status->Hp() / (isOn ? 8 : -4));
                if (foe->Status->CurrentBreakPoint() > 1)
                    foe->Status->SubtractBreakPoint(1);
                partner->Status->AddOverDrivePoint(partner->Status->GetOverDriveMax() / 8);
                co_yield Seconds{0.8f};
            }
        }
    }

    Handle<SceneObject> _partner, _foe, _heads;
    Handle<VignetteRed> _vignette;
    Handle<OdGauge> _overdrive;
    Ref<const Template> _partnerBar, _foeBar, _hitSign, _targetSign, _dangerSign, _abilityNotice, _debugInfo;
};

HOVRA_COMPONENT(Sparring)

} // namespace App
