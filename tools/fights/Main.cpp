// hovra-fights [RUNS]: plays every fight whose difficulty is settled, by all cores, and prints how it went beside how
// it is meant.
#include "tests/DesignData.hpp"
#include "tools/fights/Balance.hpp"

#include <cstdio>
#include <iostream>
#include <sstream>
#include <sys/wait.h>
#include <thread>
#include <unistd.h>

using namespace App;
using Care = UnseenFights::Care;

namespace
{

struct Sum
{
    int Runs = 0, Lost = 0;
    std::vector<std::pair<double, int>> Turns; // in all, and of how many fights
};

// One fight takes a whole process: the world in which it happens is there once.
void PlayShare(int first, int step, int count, int output)
{
    UnseenFights fights;
    std::ostringstream told;
    for (size_t run = 0; run < Balance::Runs().size(); ++run)
        for (const Care care : {Care::Careful, Care::Careless})
            for (int i = first; i < count; i += step)
            {
                const auto result = Balance::Play(fights, Balance::Runs()[run], care, uint64_t(i) * 100 + 1);
                told << run << ' ' << int(care) << ' ' << result.IsWon << ' ' << result.Turns.size();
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

std::string Show(const Balance::Range& range)
{
    std::ostringstream text;
    text << range.Least;
    if (range.Most > range.Least)
        text << " to " << range.Most;
    return text.str();
}

} // namespace

int main(int argumentCount, char** arguments)
{
    const int count = argumentCount > 1 ? std::atoi(arguments[1]) : 1'000;
    if (count < 1)
    {
        std::cerr << "hovra-fights [RUNS]\n";
        return 2;
    }
    LoadDesignData(MasterdataAccessor::Instance());

    const int workers = int(std::max(std::thread::hardware_concurrency(), 1u));
    std::vector<std::pair<pid_t, int>> children;
    for (int worker = 0; worker < workers; ++worker)
    {
        int ends[2];
        if (pipe(ends) != 0)
            return 1;
        const pid_t child = fork();
        if (child == 0)
        {
            close(ends[0]);
            PlayShare(worker, workers, count, ends[1]);
            _exit(0);
        }
        close(ends[1]);
        children.emplace_back(child, ends[0]);
    }

    std::vector<std::array<Sum, 2>> sums(Balance::Runs().size());
    bool isComplete = true;
    for (const auto& [child, end] : children)
    {
        FILE* input = fdopen(end, "r");
        int run, care, isWon, fights;
        while (std::fscanf(input, "%d %d %d %d", &run, &care, &isWon, &fights) == 4)
        {
            Sum& sum = sums[size_t(run)][size_t(care)];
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

    for (size_t run = 0; run < sums.size(); ++run)
    {
        const Balance::Run& meant = Balance::Runs()[run];
        std::printf("%s\n", meant.Name);
        for (const Care care : {Care::Careful, Care::Careless})
        {
            const Sum& sum = sums[run][size_t(care)];
            std::printf("  %-11s lost %5.1f %% (%s), turns each:", care == Care::Careful ? "with care," : "carelessly,",
                100.0 * sum.Lost / std::max(sum.Runs, 1),
                Show(care == Care::Careful ? meant.LostWithCare : meant.LostCarelessly).c_str());
            for (size_t i = 0; i < sum.Turns.size(); ++i)
                std::printf(" %s %.1f (%s)%s", meant.Fights[i].Name.c_str(), sum.Turns[i].first / sum.Turns[i].second,
                    Show(meant.Fights[i].Turns).c_str(), i + 1 < sum.Turns.size() ? ";" : "");
            std::printf("\n");
        }
    }
    return isComplete ? 0 : 1;
}
