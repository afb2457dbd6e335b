-- A pool keeps who fills its free places, and how strong they are. Nobody has been in one before.
DROP TABLE pools;
CREATE TABLE pools (
  id TEXT PRIMARY KEY,
  event TEXT NOT NULL,
  strength BIGINT NOT NULL,
  members BIGINT NOT NULL,
  start BIGINT NOT NULL,
  until BIGINT NOT NULL,
  rivals TEXT NOT NULL,
  result TEXT
);
CREATE INDEX pools_by_event ON pools (event, strength, start);

-- Events that were announced beside the calendar.
CREATE TABLE runs (id TEXT PRIMARY KEY, start BIGINT NOT NULL, until BIGINT NOT NULL, run TEXT NOT NULL);
CREATE INDEX runs_by_end ON runs (until);
