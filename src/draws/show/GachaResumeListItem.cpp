/*
 * Decides how one unit is wrapped and shows it. Choose draws a staging from rank, film and chance;
 * Initialize keeps it and shows its beginning, after which Tremble and UpGrade act only if a
 * better rarity is still to come.
 */
#include "draws/show/GachaResumeListItem.hpp"

#include "art/sprites/AssetImage.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(GachaResumeListItem)

GachaResumeListItem::Staging GachaResumeListItem::Choose(
    const GachaOpenData& unit, bool isDoor, GachaMovie::Choice movie, IRand& rand)
{
    using enum Rarity;
    using MovieType = GachaMovie::MovieType;
    // True for 80 to 99 out of 0 to 99, so one unit in five hides its rank at first.
    const auto isHiding = [&rand] { return rand.NextInt(100) >= 80; };
    switch (unit.GetRank())
    {
    case 2:
        // The door must keep what the film has promised, so it shows gold at once and never hides.
        if (isDoor && (movie.Movie == MovieType::High || movie.IsSpecialMovie))
            return {Gold};
        return isHiding() ? Staging{Silver, Gold} : Staging{Gold};
    case 1:
        if (isDoor && movie.Movie == MovieType::Middle)
            return {Silver};
        return isHiding() ? Staging{Normal, Silver} : Staging{Silver};
    default: return {Normal};
    }
}

void GachaResumeListItem::Initialize(bool isStyle, Staging staging)
{
    _isStyle = isStyle;
    _staging = staging;
    ShowRarity(staging.Begin);
}

void GachaResumeListItem::Tremble()
{
    if (_staging.UpGrade != Rarity::Normal)
        UIUtil::Restart(_clipPlayer, "Tremble");
}

void GachaResumeListItem::UpGrade()
{
    if (_staging.UpGrade == Rarity::Normal)
        return;
    ShowRarity(_staging.UpGrade);
    UIUtil::Restart(_clipPlayer, "UpGrade");
}

void GachaResumeListItem::ShowRarity(Rarity rarity)
{
    // The key is the rarity's name followed by the kind, and if the container has no such sprite
    // the picture stays as it was.
    const std::string name = std::string(NameOf(rarity)) + (_isStyle ? "Chara" : "Spirit");
    if (std::string picture; _spriteContainer->TryGetSprite(name, picture))
        ShowPicture(_image, picture);
}

} // namespace App
