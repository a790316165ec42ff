/*
 * Puts each of the wall's interruptions on a stage with made-up news, so that they can be looked
 * at without a fight. Each operation instantiates a template, initializes it and runs a routine
 * that waits for its end and destroys it. The foes, the first wall record and the captain come
 * from the design data, while the players and their damage are invented here. Nothing keeps one
 * operation from being started while another is still shown.
 */
#include "base/Codec.hpp"
#include "core/time/TimeUtil.hpp"
#include "engine/SceneFields.hpp"
#include "records/master/wall_defense.hpp"
#include "records/user/profile.hpp"
#include "records/user/wall_defense.hpp"
#include "wall/show/WallDefenseCutinCharaText.hpp"
#include "wall/show/WallDefenseCutinRelief.hpp"
#include "wall/show/WallDefenseCutinWaveEnd.hpp"
#include "wall/show/WallDefenseCutinWin.hpp"
#include "wall/show/WallDefenseEliminationReport.hpp"
#include "wall/show/WallDefenseInvasionCutin.hpp"
#include "wall/show/WallDefenseMissionProgress.hpp"
#include "wall/WallDefenseSystem.hpp"

namespace App
{

// Whatever interrupts the wall's screens: scenes/GalleryWall. It asks the design data and a storm, so log in before.
class GalleryWall final : public QelComponent
{
private:
    void Bind(SceneFields& fields) override
    {
        // The operations bound below take no arguments; ShowVictory and Report need some, and are
        // reached through small methods that supply them.
        fields.Bind(NAMED(_stage));
        fields.BindOperations(this,
            NAMED(&GalleryWall::ShowInvasion, &GalleryWall::ShowRelief, &GalleryWall::ShowWaveEnd,
                &GalleryWall::ShowCaptain, &GalleryWall::ShowWin, &GalleryWall::ShowGreatWin,
                &GalleryWall::ShowProgress));
        fields.BindOperations(this,
            NAMED(&GalleryWall::ReportNothing, &GalleryWall::ReportPoint, &GalleryWall::ReportLast,
                &GalleryWall::ReportGoal));
    }

    static Ref<const MstWdEnemyRecord> GetFoe(MstWdEnemyTypeEnum type)
    {
        // Takes the first row of that type. MakeNews and ShowProgress read the result straight
        // away, so the design data must have a row for each type used here.
        return Master().Get<MstWdEnemyRecord>().Find([type](const auto& row) { return row.EnemyType == type; });
    }
    static Ref<WalldefenseHelpNotification> MakeNews(MstWdEnemyTypeEnum type)
    {
        const auto news = MakeRef<WalldefenseHelpNotification>();
        news->EnemyType = type;
        news->EnesetId = GetFoe(type)->EnemySetId;
        news->ChainSum = 1204;
        news->AttackerCount = 4;
        news->NotificateionDateTime = TimeUtil::ServerTime();
        // Has to match the UserId of the packed profile below, since the relief cut-in looks the
        // profile up by this id.
        news->DisplayUserId = 104;
        const Ref<ProfileDisplayData> wren = MakeRef<ProfileDisplayData>(ProfileDisplayData{.UserId = 104,
            .UserName = "Wren",
            .Message = "Gone for salt.",
            .PublicFavoriteStyle = 1101100,
            .TitleId = 90007,
            .LastLoginTime = TimeUtil::ServerTime()});
        news->SerializedDisplayProfileDataList = {Pack(wren)};
        // The second name carries a colour tag, which shows up if a label reads markup in players'
        // names.
        const std::pair<const char*, int64_t> people[] = {
            {"Wren", 1101100}, {"<color=#F00>Tern", 1101200}, {"Hob", 1101300}, {"Maud", 1101400}};
        // Gives the users 104 to 107, with damage falling from 1000 to 997 and only the first as
        // MVP. Each shift by three more bits divides the chain sum by eight: 1234567, 154320,
        // 19290, 2411, so numbers of different lengths are seen.
        for (size_t i = 0; i < std::size(people); ++i)
            news->DamageInfo.push_back(MakeRef<WalldefenseDamageInfo>(WalldefenseDamageInfo{.UserId = 104 + int64_t(i),
                .UserName = people[i].first,
                .StyleId = people[i].second,
                .MaxDamage = 1000 - int64_t(i),
                .UsersChainSum = 1234567 >> 3 * i,
                .IsMvp = i == 0}));
        return news;
    }

    template <class Cutin>
    Handle<Cutin> Make(const char* name)
    {
        return Instantiate<Cutin>(Template::Find(name), _stage);
    }
    // Fits whatever derives from WallDefenseCutin and starts itself in its Initialize. The object
    // is destroyed only after the wait, because its own routine is still running until then.
    Routine Watch(Handle<WallDefenseCutin> cutin)
    {
        co_yield cutin->WaitForFinish();
        cutin->GetSceneObject()->Destroy();
    }

    void ShowInvasion()
    {
        const auto cutin = Make<WallDefenseInvasionCutin>("wall/InvasionCutin");
        cutin->Initialize(1070100101000);
        Run(Watch(cutin));
    }
    void ShowRelief()
    {
        const auto cutin = Make<WallDefenseCutinRelief>("wall/CutinRelief");
        cutin->Initialize(MakeNews(MstWdEnemyTypeEnum::Weak), _stage);
        Run(Watch(cutin));
    }
    void ShowWaveEnd() { Run(PlayWaveEnd()); }
    // The wave's end doesn't start itself: its Play is run from here, and is over when it returns,
    // so Watch isn't used.
    Routine PlayWaveEnd()
    {
        const auto cutin = Make<WallDefenseCutinWaveEnd>("wall/CutinWaveEnd");
        cutin->Initialize("1", 12);
        co_yield cutin->Play();
        cutin->GetSceneObject()->Destroy();
    }
    void ShowCaptain()
    {
        const auto cutin = Make<WallDefenseCutinCharaText>("wall/CutinCharaText");
        cutin->InitializeSimple("Good. It's gone to fetch its big brother.");
        Run(Watch(cutin));
    }
    void ShowWin() { ShowVictory("wall/CutinWin01", MstWdEnemyTypeEnum::Strong); }
    void ShowGreatWin() { ShowVictory("wall/CutinWin02", MstWdEnemyTypeEnum::Apostle); }
    void ShowVictory(const char* name, MstWdEnemyTypeEnum type)
    {
        const auto cutin = Make<WallDefenseCutinWin>(name);
        cutin->Initialize(MakeNews(type));
        Run(Watch(cutin));
    }
    void ShowProgress()
    {
        // The progress data is set up before the panel is initialized, as the panel is shown
        // outside a fight here.
        WallDefenseSystem::Instance()->InitMissionProgressData();
        const auto panel = Make<WallDefenseMissionProgress>("wall/MissionProgress");
        const auto news = MakeNews(MstWdEnemyTypeEnum::Weak);
        // MakeNews names no finisher; here it is the player who is logged in.
        news->FinisherUserId = Hub()->GetUserId();
        panel->Initialize(GetFoe(MstWdEnemyTypeEnum::Weak)->Id, NotificationParam(news));
        Run(Watch(panel));
    }

    // Each pair is the count before and the count now. The first has no difference at all, the
    // others go up by 6, by 2 and by 71.
    void ReportNothing() { Run(Report(7, 7)); }
    void ReportPoint() { Run(Report(7, 13)); }
    void ReportLast() { Run(Report(25, 27)); }
    void ReportGoal() { Run(Report(28, 99)); }
    Routine Report(int64_t before, int64_t current)
    {
        const auto report = Make<WallDefenseEliminationReport>("wall/EliminationReport");
        // Uses the first wall record, whichever event that is, so there has to be at least one.
        report->Initialize(Master().Get<MstWdRecord>().At(0), before, current);
        while (!report->IsFinish())
            co_yield Frame();
        report->GetSceneObject()->Destroy();
    }

    Handle<SceneObject> _stage;
};

HOVRA_COMPONENT(GalleryWall)

} // namespace App
