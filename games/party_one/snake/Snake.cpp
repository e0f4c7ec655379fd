/*
 * Moves one snake and carries out what the controller decides about it. In each physics step the
 * head turns a little towards the wanted direction, advances and wraps at the edges; the segments
 * trail it through their followers. AggiungiPezzo adds a segment on the controller's beat, and
 * contacts of the head are passed to the controller, which answers with RemoveSnakeRoutine or, for
 * a new round, ResetSnake. canUpdateMovement gates both movement and growth.
 */
#include "games/party_one/snake/Snake.h"

#include "frames/ParticlePlayerWinner.h"

namespace Ostrevan::Brisolas::Snake {

DESCRIBE(Snake, Component) {
    FIELDS(poolCorpo, controller, snakeHead, snakeBody, testa, primoPezzo, particellaFumo, scoreTemplate,
           giocatore, modificatoreVelocita, velocitaLerp, suonoHiss, suonoHissLow, suonoPuff, livelloSprite);
    NOT_EMPTY(listaPezziAggiunti);
}

// ---- The start ----

Vec2 Snake::InitialHeading() const {
    return {0, giocatore == Giocatore::ROSSO || giocatore == Giocatore::YELLOW ? 1.0f : -1.0f};
}

// Doing this twice changes nothing, which matters because StartOf has already done it to the
// position that SetInitialPosition receives.
Vec3 Snake::CentredIfAlone(Vec3 position) const {
    const bool isAlone = giocatore == Giocatore::ROSSO && GameView::instance->playersCount() == 3;
    return isAlone ? Vec3(0, position.y, 0) : position;
}

void Snake::FaceInitialHeading() {
    direzione = InitialHeading();
    object.SetRotation(Quat::UpAlong(direzione));
}

void Snake::OnStarted() {
    FaceInitialHeading();
    // Head and first segment stay unseen until CompariPrimiPezzi fades them in.
    testa->color.a = primoPezzo->color.a = 0;
    // A rival's collision handler follows this pointer to find out whom it has hit.
    snakeHead->SnakeOwner = this;
    snakeHead->Giocatore = snakeBody->Giocatore = giocatore;
    snakeHead->OnCollidedWithSnakeHead.Add({this, &Snake::OnSnakeHeadCollision});
    snakeHead->OnCollidedWithSnakeBody.Add({this, &Snake::OnSnakeBodyCollision});
}

void Snake::SetInitialPosition(Vec3 position) {
    posizioneIniziale = CentredIfAlone(position);
    rotazioneIniziale = object.Rotation();
    object.SetPosition(posizioneIniziale);
    // The first segment starts behind the head: for a snake heading up from (0, -4) it lies at (0,
    // -6).
    snakeBody->object.SetPosition(posizioneIniziale - Vec3(InitialHeading() * 2));
}

void Snake::CompariPrimiPezzi() {
    for (const Ref<SpriteRenderer>& sprite : {primoPezzo, testa}) {
        sprite->color.a = 0; // the tween begins in the next frame
        RastelTween::Alpha(*sprite, 1, 0.5f)->SetFrom(0.0f)->SetCancellaTweenSimili();
    }
}

// ---- Moving and growing ----

void Snake::BeginMoving(bool gameStart) {
    canUpdateMovement = true;
    if (gameStart) {
        particellaFumo->Play();
        gameJoystick->eventoOnRelease->Invoke();
        // Set after the release event, so whatever its listeners do, the round begins with a
        // centred joystick.
        gameJoystick->SetDirezione({0, 0});
        direzione = InitialHeading();
    }
    AudioManagerExtensionMethod::Play(suonoPuff,
                                      {.channel = 3, .waitForComplete = true, .playOnEmptyChannel = false});
    for (const Ref<Object>& piece : listaPezziAggiunti) FollowerOf(*piece).attivo = true;
    gameJoystick->SetJoystickActive(true);
}

void Snake::StopMoving() {
    canUpdateMovement = false;
    for (const Ref<Object>& piece : listaPezziAggiunti) FollowerOf(*piece).attivo = false;
}

void Snake::OnPhysicsStep() {
    if (!controller->canTap || !canUpdateMovement) return;
    const float delta = TheWorld().clock.delta;
    if (IsComputer()) UpdateMovementForCPU(delta);
    UpdateMovement(delta);
}

static float Wrapped(float value, float min, float max) {
    return value < min ? max : value > max ? min : value;
}

void Snake::UpdateMovement(float delta) {
    if (!IsComputer()) direzione = gameJoystick->direzione.Normalized();
    // Heading (0, 1), wanting (1, 0), with a delta of 0.02 and a velocitaLerp of 10, the share is
    // 0.2: (0.2, 0.8) becomes about (0.24, 0.97). A centred joystick leaves the heading as it is.
    // So does a wish for the exact opposite while the share is below a half, as the blend only
    // gets shorter.
    const Vec2 turned =
        Lerp(object.Up().xy(), direzione, std::clamp(delta * velocitaLerp, 0.0f, 1.0f)).Normalized();
    // The blend can cancel out to zero, which has no direction to face.
    if (turned != Vec2()) object.SetRotation(Quat::UpAlong(turned));

    const Vec2 place = object.Position().xy() + object.Up().xy() * (delta * modificatoreVelocita);
    const Rect area = controller->WrapArea();
    object.SetPosition(
        Vec2(Wrapped(place.x, area.min.x, area.Max().x), Wrapped(place.y, area.min.y, area.Max().y)));
}

void Snake::AggiungiPezzo() {
    if (!canUpdateMovement) return;
    const Ref<Object> previous = listaPezziAggiunti.empty() ? nullptr : listaPezziAggiunti.back();
    // The new piece appears on the last one and separates from it as the snake moves on. If the
    // pool gives none, the snake just doesn't grow this time.
    const auto piece = poolCorpo->Istanzia(previous ? previous->Position() : object.Position());
    if (!piece) return;
    SnakeBody& body = *piece->Get<SnakeBody>();
    body.snake = this;
    body.Giocatore = giocatore;
    listaPezziAggiunti.push_back(piece);
    // It keeps falling from round to round, so a newer segment always gets a lower order than
    // those ahead of it.
    --livelloSprite;
    // A first segment has nothing to follow, so its follower is left alone.
    if (!previous) return;

    SeguiCatenaFisso& follower = FollowerOf(*piece);
    follower.target = previous;
    follower.SvuotaLista();
    follower.attivo = true;
    SpriteOf(*piece).order = livelloSprite;
}

// ---- Hits ----

void Snake::OnSnakeHeadCollision(HeadContact<SnakeHead> contact) {
    if (controller->inizializzato) AudioManagerExtensionMethod::Play(suonoHissLow);
    // The hit is passed on even before the match is initialised; only the sound waits for that.
    controller->SnakeHitSnakeHead(*this, *contact.other->SnakeOwner);
}

void Snake::OnSnakeBodyCollision(HeadContact<SnakeBody> contact) {
    if (controller->inizializzato) AudioManagerExtensionMethod::Play(suonoHiss);
    // The owner of the head is the one that dies, and the other may be this same snake.
    controller->SnakeHitSnakeBody(*this, *contact.other->snake);
}

void Snake::ScoreParticles() {
    const auto sparkleOn = [this](const Object& part) {
        // The copies hang on the controller, so they don't depend on the snake's own objects, and
        // go after 3 seconds.
        Object& sparkle = scoreTemplate->Copy(&controller->object, part.Position());
        sparkle.SetActive(true);
        sparkle.Get<ParticlePlayerWinner>()->PlayWithPlayerColor(Seat());
        sparkle.Destroy(3);
    };
    sparkleOn(object);
    for (const Ref<Object>& piece : listaPezziAggiunti) sparkleOn(*piece);
}

// Fades one part every 0.1 seconds, the head last. Three segments go 0, 1, 2, or 2, 1, 0 if the
// match is won, and with the head take 0.4 seconds. A part can be hit until its turn comes, as its
// collider goes off only then.
Routine Snake::RemoveSnakeRoutine() {
    constexpr float step = 0.1f;
    const bool fromTail = controller->vinto();
    // The count is fixed here, so the list must not shrink during the fade. ResumeRound keeps to
    // this by waiting for runningAnimations before it resets.
    const std::size_t count = listaPezziAggiunti.size();
    for (std::size_t i = 0; i <= count; ++i) {
        Object& part = i == count ? snakeHead->object : *listaPezziAggiunti[fromTail ? count - 1 - i : i];
        RastelTween::Alpha(i == count ? *testa : SpriteOf(part), 0, step);
        part.Get<Collider>()->SetEnabled(false);
        co_await Seconds(step);
    }
    // Without this ResumeRound would wait forever.
    --controller->runningAnimations;
}

// ---- A new round ----

void Snake::SvuotaCoda() {
    // Stops at one, since the first segment is kept for all rounds.
    for (; listaPezziAggiunti.size() > 1; listaPezziAggiunti.pop_back()) {
        FollowerOf(*listaPezziAggiunti.back()).SvuotaLista();
        listaPezziAggiunti.back()->SetActive(false);
    }
    FollowerOf(snakeBody->object).SvuotaLista();
}

void Snake::ResetSnake() {
    SvuotaCoda();
    snakeHead->CollisionTriggered = false;
    snakeHead->object.Get<Collider>()->SetEnabled(true);
    object.SetPosition(posizioneIniziale);
    object.SetRotation(rotazioneIniziale);
    snakeBody->object.SetPosition(posizioneIniziale - Vec3(InitialHeading() * 2.5f));
    snakeBody->object.Get<Collider>()->SetEnabled(true);
    FaceInitialHeading();
    BeginMoving(true);

    // Goes through the whole pool, not just the list, because SvuotaCoda has already taken the
    // faded pieces out of it. They would otherwise come back invisible and without a collider.
    for (const Ref<Object>& piece : poolCorpo->oggettiPool) {
        SpriteRenderer& sprite = SpriteOf(*piece);
        RastelTween::Cancella(sprite.object);
        sprite.color.a = 1;
        FollowerOf(*piece).attivo = true;
        piece->Get<Collider>()->SetEnabled(true);
    }
    RastelTween::Cancella(primoPezzo->object);
    // Only the fade is cancelled on the head, so another tween there, such as the punch of a
    // crash, can finish.
    RastelTween::Cancella(testa->object, Tween::TipoTween::Alfa);
    // Must follow the cancelling above, which would otherwise end the new fade-in too.
    CompariPrimiPezzi();
}

} // namespace Ostrevan::Brisolas::Snake
