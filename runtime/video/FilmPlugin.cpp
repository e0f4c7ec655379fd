// Reads films for Film::Open.
#include "runtime/video/Film.h"

#include <algorithm>
#include <cmath>
#include <stdexcept>

extern "C" {
#include <libavcodec/avcodec.h>
#include <libavformat/avformat.h>
#include <libswscale/swscale.h>
}

namespace {
// The library frees by pointers to its pointers.
template <auto Free> struct Freer {
    // Most of these functions take a T** and clear the pointer behind it, here just the local `p`;
    // sws_freeContext takes the plain pointer. The signature picks the branch.
    template <class T> void operator()(T* p) const {
        if constexpr (std::is_invocable_v<decltype(Free), T**>)
            Free(&p);
        else
            Free(p);
    }
};

// Decodes one video stream forwards and keeps the last converted picture, which is number `next` -
// 1. FrameAt decides by `next` whether to reuse that picture, read on or rewind.
class FilmReader final : public Film {
public:
    explicit FilmReader(const std::string& path);

    int Width() const override { return picture.width; }
    int Height() const override { return picture.height; }
    double FrameRate() const override { return rate; }
    long long FrameCount() const override { return count; }
    const Raster& FrameAt(long long number) override;

private:
    // Declared first and so destroyed last; `stream` points into it and is not owned.
    std::unique_ptr<AVFormatContext, Freer<avformat_close_input>> file;
    std::unique_ptr<AVCodecContext, Freer<avcodec_free_context>> decoder;
    std::unique_ptr<AVPacket, Freer<av_packet_free>> packet{av_packet_alloc()};
    std::unique_ptr<AVFrame, Freer<av_frame_free>> frame{av_frame_alloc()};
    std::unique_ptr<SwsContext, Freer<sws_freeContext>> converter;
    const AVStream* stream = nullptr;
    double rate = 0;
    long long count = 0;
    long long next = 0; // the number of the frame that is decoded next
    Raster picture;
    std::vector<std::uint8_t> rows;

    bool DecodeNext();
    void Rewind();
    void Convert();
};
} // namespace

// Film::Open looks this up by its plain name and casts it, so the C linkage and the signature must
// stay. The caller owns the result.
extern "C" Film* OpenFilm(const std::string& path) { return new FilmReader(path); }

FilmReader::FilmReader(const std::string& path) {
    const auto need = [&](bool fine, const char* what) {
        if (!fine) throw std::runtime_error(path + ": " + what);
    };
    AVFormatContext* opened = nullptr;
    need(avformat_open_input(&opened, path.c_str(), nullptr, nullptr) == 0, "cannot be opened as a film");
    // Taken over only now, since avformat_open_input frees the context itself when it fails. If a
    // later check throws, the members free what is open.
    file.reset(opened);
    need(avformat_find_stream_info(opened, nullptr) >= 0, "has no readable contents");
    const AVCodec* codec = nullptr;
    const int number = av_find_best_stream(opened, AVMEDIA_TYPE_VIDEO, -1, -1, &codec, 0);
    need(number >= 0 && codec, "holds no film that can be shown");
    stream = file->streams[number];
    decoder.reset(avcodec_alloc_context3(codec));
    need(decoder && avcodec_parameters_to_context(decoder.get(), stream->codecpar) >= 0 &&
             avcodec_open2(decoder.get(), codec, nullptr) == 0,
         "cannot be decoded");
    need(decoder->width > 0 && decoder->height > 0, "has no size");
    rate = av_q2d(stream->avg_frame_rate);
    // Written as a negation to catch NaN too, which av_q2d gives for a rate of 0/0.
    if (!(rate > 0)) rate = 30;
    count = stream->nb_frames;
    // Containers that don't state the number leave it 0. The duration counts in millionths of a
    // second: 2,500,000 at 30 frames a second makes 75.
    if (count <= 0) count = std::llround(double(file->duration) / AV_TIME_BASE * rate);
    count = std::max(count, 1LL);
    picture = Raster(decoder->width, decoder->height);
}

void FilmReader::Rewind() {
    av_seek_frame(file.get(), stream->index, 0, AVSEEK_FLAG_BACKWARD);
    // Drops frames from before the jump and lets a decoder that was drained at the end take
    // packets again.
    avcodec_flush_buffers(decoder.get());
    next = 0;
}

bool FilmReader::DecodeNext() {
    // Asks for a frame before feeding more, since one packet may yield no frame or several.
    while (avcodec_receive_frame(decoder.get(), frame.get()) != 0) {
        do {
            av_packet_unref(packet.get());
            // Frames still held after the empty packet come out at the loop's head in later calls.
            // A second empty packet is refused, which gives false.
            if (av_read_frame(file.get(), packet.get()) < 0) {
                // The end: what the decoder still holds comes out, then nothing.
                return avcodec_send_packet(decoder.get(), nullptr) == 0 &&
                       avcodec_receive_frame(decoder.get(), frame.get()) == 0 && ++next;
            }
        } while (packet->stream_index != stream->index);
        avcodec_send_packet(decoder.get(), packet.get());
    }
    ++next;
    return true;
}

void FilmReader::Convert() {
    // The call either returns the same context or frees it and makes another, so ownership has to
    // go out and come back.
    converter.reset(sws_getCachedContext(converter.release(), frame->width, frame->height,
                                         AVPixelFormat(frame->format), picture.width, picture.height,
                                         AV_PIX_FMT_RGBA, SWS_BILINEAR, nullptr, nullptr, nullptr));
    if (!converter) return;
    // The converter writes in large steps, a little beyond the end of each row.
    constexpr int step = 64;
    // Rounds up to whole steps: a picture 100 wide needs 400 bytes a row and gets 448. The extra
    // step below gives the last row the same room.
    const int stride = (picture.width * 4 + step - 1) / step * step;
    rows.resize(std::size_t(stride) * picture.height + step);
    std::uint8_t* const to[] = {rows.data()};
    sws_scale(converter.get(), frame->data, frame->linesize, 0, frame->height, to, &stride);
    for (int y = 0; y < picture.height; ++y)
        std::copy_n(&rows[std::size_t(stride) * y], picture.width * 4, picture.At(0, y));
}

const Raster& FilmReader::FrameAt(long long number) {
    number = std::clamp(number, 0LL, count - 1);
    if (number + 1 == next) return picture; // it is the one at hand
    if (number < next) Rewind();
    bool found = false;
    while (next <= number && DecodeNext()) found = true;
    // Frames passed on the way are decoded, as later ones build on them, but not converted: from 5
    // to 9 that is four decoded and one converted.
    if (found) Convert();
    return picture;
}
