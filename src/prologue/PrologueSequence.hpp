#pragma once
#include "core/QelComponent.hpp"
#include "core/StateMachine.hpp"
#include "engine/Template.hpp"
#include "hub/drama/DramaSetting.hpp"
#include "records/master/quest.hpp"
#include "records/master/tutorial.hpp"

namespace App
{

// The first play, step by step, from the film to the first party. The server keeps how far the player has come, and an
// interrupted step begins anew. What happens here is played on data of its own: see ProloguePlayer.
class PrologueSequence final : public QelComponent
{
public:
    // What stands at home and on the player's page after the prologue; none without a row.
    static Ref<const MstPrologueSettingRecord> GetSettingRecord();

private:
    enum class State
    {
        Init,
        BranchStep,
        Opening,
        Quest,
        Gacha,
        PartyEdit,
        Error,
        Relogin
    };

    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void EachFrame() override { _stateMachine.Update(); }

    Routine UpdateInit();
    Routine UpdateBranchStep();
    Routine UpdateOpening();
    Routine UpdateQuest();
    Routine UpdateGacha();
    Routine UpdatePartyEdit();
    Routine UpdateError();
    Routine UpdateRelogin();

    static State GetState(MstPrologueStepEnum step);
    static Ref<const MstPrologueStepParamRecord> GetStepRecord();
    static Reply<int32_t> Skip(); // all that is left, if the player wants to; whether the server agrees
    static Routine CleanScreen();
    static Routine SaveStep(); // the next one may begin
    Routine PlayAtHome(Ref<const Template> partyEditTemplate);

    // These end the prologue for now; whoever waits for them waits for ever.
    static Routine ReturnToTitle();
    static Routine Fail(int32_t resCode);

    // ---- the parts of a quest

    Routine PlayDrama(Ref<DramaSetting> setting, bool isInfoShown);
    Routine PlayDungeon(Ref<const MstPrologueStepParamRecord> step, Ref<const MstQuestElementRecord> element);
    Routine PlayBattles(Ref<const MstPrologueStepParamRecord> step, Ref<const MstQuestElementRecord> element);

    Handle<SceneObject> _root; // the scene's own screen, between two parts
    Ref<const Template> _partyEditTemplate;
    StateMachine<State> _stateMachine{State::Init};
};

} // namespace App
