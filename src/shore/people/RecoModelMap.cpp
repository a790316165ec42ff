/*
 * Prepares the place where a model is viewed: light, music and perhaps a passer-by drawn by lot.
 */
#include "shore/people/RecoModelMap.hpp"

#include "audio/AudioManager.hpp"
#include "core/util/Lottery.hpp"
#include "engine/space/MeshRenderer.hpp"

namespace App
{

HOVRA_COMPONENT(RecoModelMap)

void RecoModelMap::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_mainLight));
    fields.BindOptional(NAMED(_castList, CastAppearRate, SpecialCastAppearRate));
}

void RecoModelMap::Setup(int specialCastIdx, std::optional<Colour> lightColor, int64_t bgmId)
{
    constexpr int64_t Percent = 100;
    if (_mainLight && lightColor)
        _mainLight->Light.Warm = {lightColor->R, lightColor->G, lightColor->B};
    // Two separate draws: at the default rates of 30 and 50, somebody appears in about 30 of 100
    // visits, and about half of those are the special one. An index outside the list shows nobody.
    const bool isShown = Lottery::Random(Percent) < CastAppearRate;
    const int who = Lottery::Random(Percent) < SpecialCastAppearRate ? specialCastIdx : 0;
    for (int i = 0; i < int(_castList.size()); ++i)
    {
        const CastSetting& cast = _castList[size_t(i)];
        const bool isHere = isShown && i == who;
        cast.CastTop->SetActive(isHere);
        if (isHere && cast.BgmId > 0)
            bgmId = cast.BgmId;
    }
    // A passer-by's own music has replaced the given one by now; with 0, no new music is started.
    if (bgmId > 0)
        AudioManager::PlayBgm(bgmId);
}

void RecoModelMap::SetCastShadow(bool onOff)
{
    for (const CastSetting& cast : _castList)
        for (const auto& renderer : cast.CastTop->GetAllInChildren<MeshRenderer>(true))
            renderer->CastsShadow = onOff;
}

} // namespace App
