/*
 * Renders notes with Csound and shapes them into samples of a set loudness, ready for a sound
 * file. Play turns notes into a score and returns interleaved stereo. From that, Finish makes one
 * trimmed channel and FinishLoop a stereo loop; both measure with libebur128 and scale through
 * Amplify. IsHeardOnPhone expects what Finish returns, since its limit is an absolute loudness.
 * Save writes either kind.
 */
#include "tools/sounds/Samples.h"

#include <algorithm>
#include <cmath>
#include <csound/csound.h>
#include <ebur128.h>
#include <fstream>
#include <iterator>
#include <memory>
#include <sndfile.h>
#include <sstream>
#include <stdexcept>
#include <utility>

namespace {

// In LUFS. Sounds are measured over the fifth of a second in which they are loudest, as ears do with short
// ones; music as a whole, and it stays behind them.
constexpr double SOUND_LOUDNESS = -18, MUSIC_LOUDNESS = -25;
constexpr double LEAST_ON_PHONE = -38; // half of all sounds have more than -25 there
constexpr double HIGHEST_PEAK = 0.85;
constexpr double QUIET = 0.001; // of the peak: nobody hears what lies below

template <auto Free> struct Freer {
    void operator()(auto* p) const { Free(p); }
};

double Peak(const std::vector<float>& samples) {
    float peak = 0;
    for (const float sample : samples) peak = std::max(peak, std::abs(sample));
    return peak;
}

// ebur128_destroy wants the address of the pointer, which Freer does not pass.
struct FreeMeter {
    void operator()(ebur128_state* meter) const { ebur128_destroy(&meter); }
};
using Meter = std::unique_ptr<ebur128_state, FreeMeter>;

// Feeds 10 ms (441 samples) at a time and measures the last 200 ms after each. Empty or silent
// input gives the floor of -100, not minus infinity, so a gain derived from it stays finite.
double LoudestMoment(const std::vector<float>& mono) {
    constexpr int window = 200, step = SAMPLE_RATE / 100;
    const Meter meter(ebur128_init(1, SAMPLE_RATE, EBUR128_MODE_M));
    ebur128_set_max_window(meter.get(), window);
    double loudest = -100;
    for (std::size_t i = 0; i < mono.size(); i += step) {
        ebur128_add_frames_float(meter.get(), &mono[i], std::min<std::size_t>(step, mono.size() - i));
        double now;
        if (ebur128_loudness_window(meter.get(), window, &now) == EBUR128_SUCCESS)
            loudest = std::max(loudest, now);
    }
    return loudest;
}

double WholeLoudness(const std::vector<float>& stereo) {
    const Meter meter(ebur128_init(2, SAMPLE_RATE, EBUR128_MODE_I));
    ebur128_add_frames_float(meter.get(), stereo.data(), stereo.size() / 2);
    double loudness = 0;
    ebur128_loudness_global(meter.get(), &loudness);
    return loudness;
}

// Takes the smaller of the wanted gain and the one that brings the peak to 0.85, so a spiky sound
// may stay below its target: at a peak of 0.5, +6 dB asks for a factor of 2.0 and gets 1.7.
void Amplify(std::vector<float>& samples, double decibels) {
    const double factor = std::min(std::pow(10, decibels / 20), HIGHEST_PEAK / Peak(samples));
    for (float& sample : samples) sample = float(sample * factor);
}

} // namespace

std::vector<float> Play(const std::vector<Note>& notes, const std::filesystem::path& voices) {
    static const int initialized = csoundInitialize(CSOUNDINIT_NO_SIGNAL_HANDLER | CSOUNDINIT_NO_ATEXIT);
    std::ostringstream score;
    double end = 0, room = 0;
    for (const Note& n : notes) {
        score << "i \"" << n.voice << "\" " << n.start << ' ' << n.length;
        // The voices read these by position: `from` arrives as p4, `to` as p5, and so on to `pan`
        // as p12.
        for (const double value : {n.from, n.to, n.volume, n.attack, n.hold, n.low, n.high, n.room, n.pan})
            score << ' ' << value;
        score << '\n';
        end = std::max(end, n.start + n.length);
        room = std::max(room, n.room);
    }
    // If any note uses the room, it runs 2 s past the last one: notes that end at 1.5 s give it
    // 3.5 s.
    score << "i \"room\" 0 " << end + (room > 0 ? 2 : 0.01) << "\ne\n";
    std::ifstream stream(voices);
    const std::string orchestra(std::istreambuf_iterator<char>(stream), {});

    const std::unique_ptr<CSOUND, Freer<csoundDestroy>> player(csoundCreate(nullptr));
    // Made before the orchestra is compiled, so that complaints about it end up in the exception.
    csoundCreateMessageBuffer(player.get(), 0);
    for (const char* option : {"-n", "-d", "-m0"}) csoundSetOption(player.get(), option);
    std::vector<float> samples;
    bool fine = initialized >= 0 && csoundCompileOrc(player.get(), orchestra.c_str()) == 0 &&
                csoundReadScore(player.get(), score.str().c_str()) == 0 && csoundStart(player.get()) == 0;
    if (fine) {
        const std::size_t block = std::size_t(csoundGetKsmps(player.get())) * 2;
        while (csoundPerformKsmps(player.get()) == 0) {
            const MYFLT* out = csoundGetSpout(player.get());
            samples.insert(samples.end(), out, out + block);
        }
        // Peak passes over NaN, because std::max keeps its first argument when a comparison fails;
        // hence the separate test. Silence counts as failure too.
        fine = std::ranges::all_of(samples, [](float sample) { return std::isfinite(sample); }) &&
               Peak(samples) > 0;
    }
    csoundCleanup(player.get());
    std::string messages;
    for (; csoundGetMessageCnt(player.get()) > 0; csoundPopFirstMessage(player.get()))
        messages += csoundGetFirstMessage(player.get());
    csoundDestroyMessageBuffer(player.get());
    if (!fine) throw std::runtime_error(voices.string() + ": error: the notes don't sound\n" + messages);
    return samples;
}

std::vector<float> Finish(const std::vector<float>& stereo, double volume, double length) {
    std::vector<float> mono(stereo.size() / 2);
    for (std::size_t i = 0; i < mono.size(); ++i) mono[i] = (stereo[2 * i] + stereo[2 * i + 1]) / 2;
    const double threshold = Peak(mono) * QUIET;
    const auto heard = [&](float sample) { return std::abs(sample) > threshold; };
    // Cuts the tail just behind the last sample above a thousandth of the peak, then the start.
    // Where left and right cancel out, the threshold is 0, nothing exceeds it and `mono` ends up
    // empty.
    mono.erase(std::find_if(mono.rbegin(), mono.rend(), heard).base(), mono.end());
    mono.erase(mono.begin(), std::ranges::find_if(mono, heard));
    // The last 20 ms (882 samples) sink to 0; a shorter sound fades over its whole length.
    const std::size_t fade = std::min<std::size_t>(SAMPLE_RATE / 50, mono.size());
    for (std::size_t i = 0; i < fade; ++i) mono[mono.size() - 1 - i] *= float(i) / float(fade);
    // A volume of 0.5 adds -6 dB, which makes the target -24 LUFS.
    Amplify(mono, SOUND_LOUDNESS - LoudestMoment(mono) + 20 * std::log10(volume));
    mono.resize(std::max(mono.size(), std::size_t(length * SAMPLE_RATE)));
    return mono;
}

// The high-pass falls by 12 dB per octave: a tone of 150 Hz, two octaves below 600, drops from -18
// to about -42 LUFS and fails.
bool IsHeardOnPhone(const std::vector<float>& mono) {
    // A Butterworth filter of second order.
    const double turn = std::tan(M_PI * 600 / SAMPLE_RATE), square = turn * turn;
    const double whole = 1 + M_SQRT2 * turn + square;
    std::vector<float> heard;
    double in[2] = {}, out[2] = {}; // the last one, and the one before
    for (const float sample : mono) {
        const double passed = (sample - 2 * in[0] + in[1] - 2 * (square - 1) * out[0] -
                               (1 - M_SQRT2 * turn + square) * out[1]) /
                              whole;
        in[1] = std::exchange(in[0], sample);
        out[1] = std::exchange(out[0], passed);
        heard.push_back(float(passed));
    }
    return LoudestMoment(heard) > LEAST_ON_PHONE;
}

std::vector<float> FinishLoop(const std::vector<float>& stereo, double length) {
    // Rounded to frames before doubling, so that wrapped samples keep their channel. `length` must
    // give at least one frame, as the size is a divisor below. For 2 s the size is 176400, and
    // sample 176410 is added to number 10.
    std::vector<float> loop(std::size_t(std::lround(length * SAMPLE_RATE)) * 2);
    for (std::size_t i = 0; i < stereo.size(); ++i) loop[i % loop.size()] += stereo[i];
    Amplify(loop, MUSIC_LOUDNESS - WholeLoudness(loop));
    return loop;
}

void Save(const std::filesystem::path& file, const std::vector<float>& samples, int channels) {
    std::filesystem::create_directories(file.parent_path());
    SF_INFO info = {};
    info.samplerate = SAMPLE_RATE;
    info.channels = channels;
    info.format =
        file.extension() == ".ogg" ? SF_FORMAT_OGG | SF_FORMAT_VORBIS : SF_FORMAT_WAV | SF_FORMAT_PCM_16;
    const std::unique_ptr<SNDFILE, Freer<sf_close>> out(sf_open(file.c_str(), SFM_WRITE, &info));
    double quality = 0.5;
    // libsndfile accepts the quality only before the first samples are written.
    if (out) sf_command(out.get(), SFC_SET_VBR_ENCODING_QUALITY, &quality, sizeof quality);
    const sf_count_t frames = sf_count_t(samples.size()) / channels;
    // In pieces: the encoder keeps what it is given on its stack.
    bool fine = out != nullptr;
    // 10000 frames go out as 4096, 4096 and 1808; a short write ends the loop.
    for (sf_count_t done = 0; fine && done < frames;) {
        const sf_count_t piece = std::min<sf_count_t>(frames - done, 4096);
        fine = sf_writef_float(out.get(), &samples[done * channels], piece) == piece;
        done += piece;
    }
    // When opening failed, `out` is null, and sf_strerror then gives the reason of that failure.
    if (!fine) throw std::runtime_error(file.string() + ": error: " + sf_strerror(out.get()));
}
