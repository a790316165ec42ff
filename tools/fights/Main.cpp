// hovra-fights [RUNS [NAME]]: plays every fight whose difficulty is settled, or only those of that name, by all cores,
// and prints how it went beside how it is meant.
//
// hovra-fights SET… level=6 crew=8 [guest=COAT]: plays any other foe sets, one after another.
//
// hovra-fights skills [RUNS [COAT]]: how fights go when a skill is used always, never, or when it hurts the most. Each
// should be the one to have in some fight, and none in all of them.
#include "data/queries/style/MstPlayerStyleRecordExtensions.hpp"
#include "hub/party/ClientParties.hpp"
#include "records/master/enemy.hpp"
#include "records/master/player_style.hpp"
#include "records/master/skill.hpp"
#include "stage/FightOrder.hpp"
#include "tests/DesignData.hpp"
#include "tools/fights/Balance.hpp"

#include <cstdio>
#include <deque>
#include <iostream>
#include <sstream>
#include <sys/wait.h>
#include <thread>
#include <unistd.h>

using namespace App;
using Care = UnseenFights::Care;

namespace
{

struct Case
{
    Balance::Run Run;
    Care Care = Care::Careful;
    Hand Hand{};
};

struct Sum
{
    int Runs = 0, Lost = 0;
    std::vector<std::pair<double, int>> Turns; // in all, and of how many fights

    double PartLost() const { return 100.0 * Lost / std::max(Runs, 1); }
    double TurnsOf(size_t fight) const { return Turns[fight].first / Turns[fight].second; }
};

// One fight takes a whole process: the world in which it happens is there once.
void PlayShare(const std::vector<Case>& cases, int first, int step, int count, int output)
{
    UnseenFights fights;
    std::ostringstream told;
    for (size_t i = 0; i < cases.size(); ++i)
        for (int run = first; run < count; run += step)
        {
            const auto result =
                Balance::Play(fights, cases[i].Run, cases[i].Care, uint64_t(run) * 100 + 1, cases[i].Hand);
            told << i << ' ' << result.IsWon << ' ' << result.Turns.size();
            for (const double turns : result.Turns)
                told << ' ' << turns;
            told << '\n';
        }
    const std::string text = told.str();
    for (size_t done = 0; done < text.size();)
        if (const ssize_t written = write(output, text.data() + done, text.size() - done); written > 0)
            done += size_t(written);
        else
            throw std::runtime_error("nobody listens");
}

std::vector<Sum> PlayAll(const std::vector<Case>& cases, int count)
{
    if (cases.empty())
        throw std::runtime_error("nothing has that name");
    const int workers = int(std::max(std::thread::hardware_concurrency(), 1u));
    std::vector<std::pair<pid_t, int>> children;
    for (int worker = 0; worker < workers; ++worker)
    {
        int ends[2];
        if (pipe(ends) != 0)
            throw std::runtime_error("no pipe");
        const pid_t child = fork();
        if (child == 0)
        {
            close(ends[0]);
            PlayShare(cases, worker, workers, count, ends[1]);
            _exit(0);
        }
        close(ends[1]);
        children.emplace_back(child, ends[0]);
    }

    std::vector<Sum> sums(cases.size());
    bool isComplete = true;
    for (const auto& [child, end] : children)
    {
        FILE* input = fdopen(end, "r");
        int index, isWon, fights;
        while (std::fscanf(input, "%d %d %d", &index, &isWon, &fights) == 3)
        {
            Sum& sum = sums[size_t(index)];
            ++sum.Runs;
            sum.Lost += !isWon;
            sum.Turns.resize(std::max(sum.Turns.size(), size_t(fights)));
            for (int i = 0; i < fights; ++i)
                if (double turns; std::fscanf(input, "%lf", &turns) == 1)
                {
                    sum.Turns[size_t(i)].first += turns;
                    ++sum.Turns[size_t(i)].second;
                }
        }
        std::fclose(input);
        int status = 0;
        waitpid(child, &status, 0);
        isComplete = isComplete && status == 0;
    }
    if (!isComplete)
        throw std::runtime_error("not every fight came to its end");
    return sums;
}

std::string Show(const Balance::Range& range)
{
    std::ostringstream text;
    text << range.Least;
    if (range.Most > range.Least)
        text << " to " << range.Most;
    return text.str();
}

constexpr std::pair<Care, const char*> Players[]{
    {Care::Careful, "with care,"}, {Care::Careless, "carelessly,"}, {Care::Untouched, "untouched,"}};

void TellRuns(int count, const std::vector<Balance::Run>& runs)
{
    std::vector<Case> cases;
    for (const Balance::Run& run : runs)
        for (const auto& [care, name] : Players)
            cases.push_back({run, care, {}});
    const auto sums = PlayAll(cases, count);
    for (size_t i = 0; i < cases.size(); ++i)
    {
        const auto& [run, care, hand] = cases[i];
        if (care == Care::Careful)
            std::printf("%s\n", run.Name);
        const Balance::Range& meant = care == Care::Careful ? run.LostWithCare
            : care == Care::Careless                        ? run.LostCarelessly
                                                            : run.LostUntouched;
        std::printf("  %-11s lost %5.1f %% (%s), turns each:", Players[i % std::size(Players)].second,
            sums[i].PartLost(), Show(meant).c_str());
        for (size_t fight = 0; fight < sums[i].Turns.size(); ++fight)
            std::printf(" %s %.1f (%s)%s", run.Fights[fight].Name.c_str(), sums[i].TurnsOf(fight),
                Show(run.Fights[fight].Turns).c_str(), fight + 1 < sums[i].Turns.size() ? ";" : "");
        std::printf("\n");
    }
}

std::vector<Balance::Run> FindRuns(const std::string& name)
{
    std::vector<Balance::Run> runs = Balance::Runs();
    std::erase_if(runs, [&name](const auto& run) { return std::string_view(run.Name).find(name) == name.npos; });
    return runs;
}

// Fights that nobody has listed, "20000112 level=6 crew=8 guest=1101300", beside what is meant for those by the way.
Balance::Run ReadRun(const std::deque<std::string>& words)
{
    Balance::Run run{"By the way", {}, {0, 5}, {0, 10}, {0, 15}};
    int32_t level = 0, crew = 0;
    std::vector<int64_t> guests;
    for (const std::string& word : words)
    {
        const std::string what = word.substr(0, word.find('=') + 1);
        const int64_t value = std::atoll(word.c_str() + what.size());
        if (what == "level=")
            level = int32_t(value);
        else if (what == "crew=")
            crew = int32_t(value);
        else if (what == "guest=")
            guests.push_back(value);
        else if (what.empty() && !MasterdataAccessor::Instance().Get<MstEnemySetRecord>().GetSet(value).empty())
            run.Fights.push_back({word, value, 0, 0, {3, 5}});
        else
            throw std::runtime_error("no foe set is called \"" + word + "\"");
    }
    if (run.Fights.empty() || level < 1 || crew < 1)
        throw std::runtime_error("who fights whom? 20000112 level=6 crew=8");
    for (Balance::Fight& fight : run.Fights)
    {
        fight.Level = level;
        fight.CrewLevel = crew;
    }
    run.Fights.front().Guests = guests;
    return run;
}

// As the card of a quest shows it, by the element that the quest advises.
void TellMight(const Balance::Fight& fight)
{
    const auto crew = FightOrder::MakeCrew(fight.CrewLevel, 0, fight.Guests.empty() ? 0 : fight.Guests.front());
    std::printf("  the crew's Might:");
    for (const auto element :
        {MstAttributionEnum::Fire, MstAttributionEnum::Water, MstAttributionEnum::Earth, MstAttributionEnum::Wind})
    {
        const MightSetting setting{.Level = fight.Level, .RecommendedAttribution1 = element};
        std::printf(" %s %d", std::string(NameOf(element)).c_str(),
            int(ClientParties::GetClientPartyMight(crew.get(), &setting, false).Might));
    }
    std::printf("\n");
}

// A line for each way to play, a column for each fight: how many are won, in how many turns.
void TellSkills(int count, const std::string& name)
{
    std::vector<Case> cases;
    std::vector<std::string> lines;
    const auto add = [&](const std::string& line, const Hand& hand)
    {
        lines.push_back(line);
        for (const Balance::Run& trial : Balance::Trials(hand.StyleId))
            cases.push_back({trial, Care::Careful, hand});
    };
    for (const MstPlayerStyleRecord& style : MasterdataAccessor::Instance().Get<MstPlayerStyleRecord>())
    {
        if (style.Id == 0 || style.DisplayName.find(name) == std::string::npos)
            continue;
        add(style.DisplayName, {style.Id});
        for (const auto& [slot, skill] : GetDefaultSkillRecordList(&style))
        {
            if (slot != MstPlayerSkillSlotEnum::Slot4)
                add("  always " + skill.SkillRecord->DisplayName, {style.Id, slot, Hand::Use::Always});
            add("  never " + skill.SkillRecord->DisplayName, {style.Id, slot, Hand::Use::Never});
        }
    }
    const auto sums = PlayAll(cases, count);
    const size_t trials = cases.size() / lines.size();
    std::printf("%-28s", "won, turns");
    for (size_t trial = 0; trial < trials; ++trial)
        std::printf("%16s", cases[trial].Run.Name);
    for (size_t i = 0; i < cases.size(); ++i)
    {
        if (i % trials == 0)
            std::printf("\n%-28s", lines[i / trials].c_str());
        std::printf("%9.1f %% %4.1f", 100 - sums[i].PartLost(), sums[i].TurnsOf(0));
    }
    std::printf("\n");
}

} // namespace

int main(int argumentCount, char** arguments)
try
{
    std::deque<std::string> words(arguments + 1, arguments + argumentCount);
    const bool isAboutSkills = !words.empty() && words.front() == "skills";
    if (isAboutSkills)
        words.pop_front();
    const bool isOrder = std::ranges::any_of(words, [](const auto& word) { return word.find('=') != word.npos; });
    const int count = words.empty() || isOrder ? 1'000 : std::atoi(words[0].c_str());
    const std::string name = words.size() > 1 ? words[1] : "";
    if (count < 1 || (words.size() > 2 && !isOrder))
    {
        std::cerr << "hovra-fights [skills] [RUNS [NAME]]\nhovra-fights SET… level=6 crew=8 [guest=COAT]\n";
        return 2;
    }
    LoadDesignData(MasterdataAccessor::Instance());
    if (isAboutSkills)
        TellSkills(count, name);
    else if (!isOrder)
        TellRuns(count, FindRuns(name));
    else
    {
        const Balance::Run run = ReadRun(words);
        TellRuns(count, {run});
        TellMight(run.Fights.front());
    }
}
catch (const std::exception& error)
{
    std::cerr << error.what() << '\n';
    return 1;
}
