/*
 * Draws a clear rank as a letter sprite with up to three plus signs. GetLook splits the rank into
 * both parts, and Initialize puts them on the bound widgets.
 */
#include "kit/events/EscapeRankIcon.hpp"

#include "records/master/escape.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(EscapeRankIcon)

namespace
{

struct Look
{
    // Index into _rankSprite, so it must stay below 4.
    size_t Sprite;
    size_t Pluses = 0;
};

Look GetLook(MstEscapeClearRankTypeEnum rank)
{
    using enum MstEscapeClearRankTypeEnum;
    switch (rank)
    {
    // S3rank to Srank share sprite 0 and differ by their pluses, so S2rank shows "++".
    case S3rank: return {0, 3};
    case S2rank: return {0, 2};
    case S1rank: return {0, 1};
    case Srank: return {0};
    case Arank: return {1};
    case Brank: return {2};
    default: return {3};
    }
}

} // namespace

void EscapeRankIcon::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_rankImage, _rankImageAdd, _rankSprite, _additionalInfo, _additionalText));
}

void EscapeRankIcon::Initialize(MstEscapeClearRankTypeEnum clearRank, bool addImage)
{
    _rank = clearRank;
    const Look look = GetLook(clearRank);
    _rankImage->Picture = _rankImageAdd->Picture = _rankSprite[look.Sprite];
    UIUtil::SetDisplay(_rankImageAdd->GetSceneObject(), addImage);
    UIUtil::SetDisplay(_additionalInfo, look.Pluses > 0);
    UIUtil::SetText(_additionalText, std::string(look.Pluses, '+'));
}

} // namespace App
