-- The encrypted token of a completed sign-in. The game may ask for it any number of times.
ALTER TABLE attempts ADD COLUMN token TEXT;
