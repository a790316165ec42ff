#pragma once
#include <functional>
#include <string>

// One thing that should be fast. A limit is a share of something else measured in the same run, or of the time that a
// frame has; so it holds on slow machines as well as on fast ones.
namespace Benchmark
{

constexpr double FrameSeconds = 1 / 30.0;

// The best of several runs; what prepares each of them isn't counted.
double Seconds(const std::function<void()>& work, const std::function<void()>& prepare = [] {});
void Report(const std::string& what, double ratio, double limit);

// While a window is open: a frame, until all of it is drawn, and what one picture takes that fills the screen.
void Draw();
double SecondsToDraw(); // of processors, however busy others keep them
double SecondsForAPicture();

// By subject. Each reports for itself.
void MeasureAssets();
void MeasureCamp();
void MeasureData();
void MeasureDungeons();
void MeasureEngine();
void MeasureFights();
void MeasureGround();
void MeasureGrowth();
void MeasureHour();
void MeasureLists();
void MeasureMap();
void MeasureMissions();
void MeasureScreens();
void MeasureSpace();
void MeasureStories();
void MeasureWidgets();
void MeasureHub();
void MeasureNetwork();

} // namespace Benchmark
