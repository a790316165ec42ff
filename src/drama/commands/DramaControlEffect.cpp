/*
 * Turns one command into up to six routines, one for each kind whose bit is set, and adds them to
 * either the sync or the async operation. Both entry points share Begin, which walks the Kinds
 * table and picks the Play or Stop method of each row. Music and ambience are treated apart in a
 * skip: their ids go into two fields, later plays overwrite earlier ones, stops clear them, and
 * AfterSkip starts what is left. The visual kinds pass the skip on to their part of the stage and
 * do nothing if it is absent.
 */
#include "audio/AudioManager.hpp"
#include "drama/place/DramaBackground.hpp"
#include "drama/place/DramaEffect.hpp"
#include "drama/place/DramaPostProcessing.hpp"
#include "drama/player/DramaSystem.hpp"

namespace App
{

// Sounds, effects, weather and looks, any of them together. What should play on is only remembered during a skip: the
// last of it is heard where the story goes on.
class DramaControlEffect final : public IDramaControl, public IDramaControlAsync
{
    using Function = DramaCommandEffect::FunctionFlag;
    using Control = DramaCommandEffect::ControlType;
    using Payload = Ref<const DramaCommandEffect>;

    // One row per kind: its bit in Func, the flag its routine is added with, and the two methods
    // that serve it. Payload is taken by value, since a coroutine copies its parameters into its
    // frame; a reference could dangle once the routine is suspended.
    struct Kind
    {
        Function Flag;
        WaitCommandFlags Wait;
        Routine (DramaControlEffect::*Play)(Payload effect, bool forceSkip);
        Routine (DramaControlEffect::*Stop)(Payload effect, bool isImmediate);
    };
    static const Kind Kinds[];

    void UpdateCommand(Ref<const DramaCommandData> command, IDramaSyncOperation& operation, bool forceSkip) override
    {
        // Capturing by reference is enough, because Begin calls the lambda before it returns and
        // does not keep it.
        Begin(command->Effect, forceSkip,
            [&](WaitCommandFlags wait, Routine work) { operation.AddSyncOperation(wait, command, std::move(work)); });
    }
    void UpdateCommandAsync(
        Ref<const DramaCommandData> command, IDramaAsyncOperation& operation, bool forceSkip) override
    {
        Begin(command->Effect, forceSkip,
            [&](WaitCommandFlags wait, Routine work) { operation.AddAsyncOperation(wait, command, std::move(work)); });
    }

    template <class F>
    void Begin(const Payload& effect, bool forceSkip, F&& add);

    // The exchange empties each field as it is read, so a later skip can't start an old tune
    // again. Skipping over plays of 12 and then 15 leaves 15, which starts once; a play of 12
    // followed by a stop leaves 0, and nothing starts.
    void AfterSkip() override
    {
        if (const int64_t bgm = std::exchange(_skippedBgmId, 0))
            AudioManager::PlayBgm(bgm);
        if (const int64_t amb = std::exchange(_skippedAmbId, 0))
            AudioManager::PlayAmb(amb);
    }

    // ---- sounds

    Routine PlayBgm(Payload effect, bool forceSkip)
    {
        // In a skip nothing sounds yet, the id is just kept, and a later play in the same skip
        // replaces it.
        if (forceSkip)
            _skippedBgmId = effect->BgmId;
        else if (effect->AudioFadeFlag)
            AudioManager::CrossFadeBgm(effect->BgmId, effect->BgmFadeDuration);
        else
            AudioManager::PlayBgm(effect->BgmId);
        co_return;
    }
    Routine StopBgm(Payload effect, bool isImmediate)
    {
        // A stop met in a skip arrives here as immediate, and must forget the tune remembered
        // before it, or AfterSkip would start music that the story has already ended.
        if (isImmediate)
            _skippedBgmId = 0;
        AudioManager::StopBgmAll(isImmediate || !effect->AudioFadeFlag ? 0 : effect->BgmFadeDuration);
        // With a fade, the routine lasts as long as the fade does: 2 seconds of fading keep it
        // alive for 2 seconds. An immediate stop ends at once.
        if (!isImmediate)
            co_yield Seconds{effect->BgmFadeDuration};
    }

    Routine PlayAmbient(Payload effect, bool forceSkip)
    {
        if (forceSkip)
            _skippedAmbId = effect->AmbientId;
        else if (effect->AudioFadeFlag)
            AudioManager::CrossFadeAmb(effect->AmbientId, effect->AmbFadeDuration);
        else
            AudioManager::PlayAmb(effect->AmbientId);
        co_return;
    }
    Routine StopAmbient(Payload effect, bool isImmediate)
    {
        // Same rule as for the music: what was stopped in the skip must not be heard after it.
        if (isImmediate)
            _skippedAmbId = 0;
        AudioManager::StopAmbAll(isImmediate || !effect->AudioFadeFlag ? 0 : effect->AmbFadeDuration);
        if (!isImmediate)
            co_yield Seconds{effect->AmbFadeDuration};
    }

    Routine PlaySe(Payload effect, bool forceSkip)
    {
        // A single sound belongs to its moment, so in a skip it is dropped and not remembered.
        if (!forceSkip)
            AudioManager::PlaySe(effect->SeId);
        co_return;
    }
    Routine StopSe(Payload, bool isImmediate)
    {
        if (!isImmediate)
            AudioManager::StopSeAll();
        co_return;
    }

    // ---- what is seen

    Routine PlayEffect(Payload effect, bool forceSkip)
    {
        if (const auto stage = Part(&DramaSystem::DramaEffect))
            co_yield stage->SetEffect(effect->EffectId, forceSkip);
    }
    Routine StopEffect(Payload, bool isImmediate)
    {
        if (const auto stage = Part(&DramaSystem::DramaEffect))
            co_yield stage->StopEffect(isImmediate);
    }
    Routine PlayPostProcess(Payload effect, bool forceSkip)
    {
        if (const auto stage = Part(&DramaSystem::DramaPostProcessing))
            co_yield stage->StartPost(effect->PostId, forceSkip);
    }
    Routine StopPostProcess(Payload, bool isImmediate)
    {
        if (const auto stage = Part(&DramaSystem::DramaPostProcessing))
            co_yield stage->StopPost(isImmediate);
    }
    Routine PlayEnvironmentEffect(Payload effect, bool forceSkip)
    {
        if (const auto stage = Part(&DramaSystem::DramaBackground))
            co_yield stage->StartEnvironmentEffect(effect->EnvironmentId, forceSkip);
    }
    Routine StopEnvironmentEffect(Payload effect, bool isImmediate)
    {
        if (const auto stage = Part(&DramaSystem::DramaBackground))
            co_yield stage->StopEnvironmentEffect(effect->EnvironmentId, isImmediate);
    }
    // Takes the getter as a member pointer, so one null check on the system serves all the visual
    // kinds. Callers get a null handle if either the system or the part is absent, and their
    // routine then ends without doing anything.
    template <class T>
    static Handle<T> Part(Handle<T> (DramaSystem::*part)() const)
    {
        const auto drama = DramaSystem::Instance();
        return drama ? (drama->*part)() : nullptr;
    }

    int64_t _skippedBgmId = 0, _skippedAmbId = 0; // 0: none
};

// Row order is the order in which routines are added: Func with Bgm and Post set gives two, Bgm
// first. A new kind needs a row here, or its bit is ignored. Ambient is added without a wait flag,
// unlike the other rows.
const DramaControlEffect::Kind DramaControlEffect::Kinds[] = {
    {Function::Bgm, WaitCommandFlags::Bgm, &DramaControlEffect::PlayBgm, &DramaControlEffect::StopBgm},
    {Function::Se, WaitCommandFlags::Se, &DramaControlEffect::PlaySe, &DramaControlEffect::StopSe},
    {Function::Effect, WaitCommandFlags::Effect, &DramaControlEffect::PlayEffect, &DramaControlEffect::StopEffect},
    {Function::Post, WaitCommandFlags::PostProcessing, &DramaControlEffect::PlayPostProcess,
        &DramaControlEffect::StopPostProcess},
    {Function::Environment, WaitCommandFlags::Environment, &DramaControlEffect::PlayEnvironmentEffect,
        &DramaControlEffect::StopEnvironmentEffect},
    {Function::Ambient, WaitFlagNone, &DramaControlEffect::PlayAmbient, &DramaControlEffect::StopAmbient},
};

// Stands below the table on purpose: inside the class Kinds has no known length, and a range-for
// can't walk such an array.
template <class F>
void DramaControlEffect::Begin(const Payload& effect, bool forceSkip, F&& add)
{
    if (!effect || effect->Control == Control::None)
        return;
    for (const Kind& kind : Kinds)
        if (int32_t(effect->Func) & int32_t(kind.Flag))
            add(kind.Wait,
                effect->Control == Control::Play
                    ? (this->*kind.Play)(effect, forceSkip)
                    : (this->*kind.Stop)(effect, forceSkip || effect->Control == Control::Kill));
}

DRAMA_COMMAND(Effect, DramaControlEffect)

} // namespace App
